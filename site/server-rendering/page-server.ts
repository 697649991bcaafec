import type { RenderedPage } from '@/app/server-rendering/render-page'
import { indexHtml, pageLinks } from './build-manifest'
import { fillTemplate } from './html-template'
import { securityHeaders } from './security-headers'

// What a deployment's own server of pages is made of. `docs/page-server.js` is one.
export * from '@/app/server-rendering/render-page'
export { catalogPageLimits } from '@/shared/contracts/tables/catalog'

/** Every page goes out with these. */
export const pageHeaders = {
  'Content-Type': 'text/html; charset=utf-8',
  'Cache-Control': 'no-cache',
  ...securityHeaders(indexHtml),
}

/** The whole document around a page that has been drawn. */
export const documentOf = (page: RenderedPage): string => fillTemplate(indexHtml, page, pageLinks)
