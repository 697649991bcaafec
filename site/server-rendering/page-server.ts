import type { RenderedPage } from '@/app/server-rendering/render-page'
import { indexHtml, pageLinks } from './build-manifest'
import { fillTemplate } from './html-template'
import { securityHeaders } from './security-headers'

// The library for a deployment's page server. `docs/page-server.js` is an example of one.
export * from '@/app/server-rendering/render-page'
export { catalogPageLimits } from '@/shared/contracts/tables/catalog'

export const pageHeaders = {
  'Content-Type': 'text/html; charset=utf-8',
  'Cache-Control': 'no-cache',
  ...securityHeaders(indexHtml),
}

/** The whole HTML document of a rendered page. */
export const documentOf = (page: RenderedPage): string => fillTemplate(indexHtml, page, pageLinks)
