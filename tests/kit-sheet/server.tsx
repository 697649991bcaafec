import { renderToString } from 'react-dom/server'
import { setRequestOrigin } from '@/shared/settings'
import { Sheet } from './sheet'

export function renderSheet(origin: string): string {
  setRequestOrigin(origin)
  return renderToString(<Sheet />)
}
