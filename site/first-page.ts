import type { RenderedPage } from '@/app/first-page/first-page'
import { indexHtml, pageLinks } from './built-client'
import { fillTemplate } from './page-document'
import { securityHeaders } from './protection'

// What a deployment's own server of pages is made of. `docs/page-server.js` is one.
export * from '@/app/first-page/first-page'
export { catalogPageLimits } from '@/shared/contracts/tables/catalog'

/** Every page goes out with these. */
export const pageHeaders = {
  'Content-Type': 'text/html; charset=utf-8',
  'Cache-Control': 'no-cache',
  ...securityHeaders(indexHtml),
}

/** The whole document around a page that has been drawn. */
export const documentOf = (page: RenderedPage): string => fillTemplate(indexHtml, page, pageLinks)
