import type { FirstPage } from '@/app/first-page/first-page'
import { pageLinks, startPage } from './built-client'
import { writeDocument } from './page-document'
import { protectingHeaders } from './protection'

// What a deployment's own server of pages is made of. `docs/page-server.js` is one.
export * from '@/app/first-page/first-page'
export { catalogPageLimits } from '@/shared/contracts/tables/catalog'

/** Every page goes out with these. */
export const pageHeaders = {
  'Content-Type': 'text/html; charset=utf-8',
  'Cache-Control': 'no-cache',
  ...protectingHeaders(startPage),
}

/** The whole document around a page that has been drawn. */
export const documentOf = (page: FirstPage): string => writeDocument(startPage, page, pageLinks)
