/*
 * Renders the gallery to an HTML string after setting the request origin.
 */
import { renderToString } from 'react-dom/server'
import { setRequestOrigin } from '@/shared/settings'
import { Gallery } from './sheet'

export function renderSheet(origin: string): string {
  setRequestOrigin(origin)
  return renderToString(<Gallery />)
}
