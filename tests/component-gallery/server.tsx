/*
 * Sets the given origin, then renders the gallery to an HTML string.
 */
import { renderToString } from 'react-dom/server'
import { setRequestOrigin } from '@/shared/env'
import { Gallery } from './gallery'

export function renderGallery(origin: string): string {
  setRequestOrigin(origin)
  return renderToString(<Gallery />)
}
