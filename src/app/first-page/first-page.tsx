import { renderToString } from 'react-dom/server'
import { StaticRouter } from 'react-router'
import type { PageBootstrap, PageData } from '@/shared/contracts/page-bootstrap.contract'
import * as introductions from '@/shared/contracts/tables/catalog-introductions'
import {
  notFoundSeo,
  type SeoMetadata,
  serializeStructuredData,
} from '@/shared/places/document-head'
import { PageEnvironmentContext } from '@/shared/places/episode-environment'
import { createQueryClient } from '@/shared/session/query-client'
import { setRequestOrigin } from '@/shared/settings'
import { Application } from '../application'
import type { Introductions } from '../head/route-heads'
import { seoForPath } from '../head/seo-for-path'
import { matchRoute } from '../routes/route-table'
import { seoForData } from './data-seo'
import { headMarkup } from './head-markup'
import { prefillPageCache, validatePageBootstrap } from './page-bootstrap'
import { pageKindFor } from './page-kind'
import { serverEnvironment } from './server-environment'

export { pageKindFor } from './page-kind'
export { serverEnvironment } from './server-environment'

/** What the places of `index.html` hold for one address, as HTML. */
export interface FirstPage {
  /** 404 when there is no such page, 503 when there is one whose data couldn't be had. */
  status: number
  head: string
  app: string
  bootstrap: string
  /** The source file of the page, drawn or not; its scripts and styles belong into the head. */
  file: string | undefined
}

interface FirstPageRequest {
  url: URL
  /**
   * What the page shows; null when there is no such thing. Without it the browser draws the page, and only the
   * head is ready.
   */
  data?: PageData | null | undefined
  /** When the data was read. */
  now: Date
  /** Whose days the page shows until the browser's own are known. */
  timeZone: string
}

/**
 * Draws the first page that a visitor sees. The browser takes it over as it stands. Data that breaks its contract, as
 * when the API is newer than this build, is as good as none.
 */
export async function renderFirstPage(request: FirstPageRequest): Promise<FirstPage> {
  try {
    return await drawFirstPage(request)
  } catch (error) {
    if (!request.data) throw error
    console.error('A page goes out without its data:', String(error))
    return drawFirstPage({ ...request, data: undefined })
  }
}

async function drawFirstPage(request: FirstPageRequest): Promise<FirstPage> {
  const { url, data } = request
  const drawn = data && (await drawPage(request, data))
  setRequestOrigin(url.origin)
  return {
    status: statusOf(request),
    head: headMarkup(seoFor(request, introductions), url.pathname),
    file: matchRoute(url.pathname).route.page.file,
    ...(drawn ?? { app: data === undefined ? drawFrame(url) : '', bootstrap: '' }),
  }
}

function statusOf({ url, data }: FirstPageRequest): number {
  const { kind } = pageKindFor(url.pathname, url.search)
  if (kind === 'not-found' || data === null) return 404
  return data || kind === 'client' ? 200 : 503
}

function seoFor({ url, data, timeZone }: FirstPageRequest, texts: Introductions): SeoMetadata {
  const { pathname, search } = url
  if (data === null) return notFoundSeo
  const told = data && seoForData(pageKindFor(pathname, search), data, timeZone)
  return told ?? seoForPath(pathname, search, 'public', texts)
}

async function drawPage({ url, now, timeZone }: FirstPageRequest, data: PageData) {
  const { pathname, search } = url
  const environment = serverEnvironment(now, timeZone)
  const bootstrap: PageBootstrap = { pathname, updatedAt: now.getTime(), environment, data }
  const client = createQueryClient()
  prefillPageCache(client, await validatePageBootstrap(bootstrap, pathname, search))
  await matchRoute(pathname).route.page.load()
  // From here on nothing waits: another request could set another origin.
  setRequestOrigin(url.origin)
  const app = renderToString(
    <PageEnvironmentContext value={environment}>
      <StaticRouter location={pathname + search}>
        <Application client={client} />
      </StaticRouter>
    </PageEnvironmentContext>,
  )
  // A page that has thrown leaves this mark and the loading screen: the browser had better begin anew.
  if (app.includes('<!--$!-->')) return null
  const json = serializeStructuredData(bootstrap)
  return {
    app,
    bootstrap: `<script id="page-bootstrap" type="application/json">${json}</script>`,
  }
}

/** What surrounds a page that the browser draws: it stands until the page comes. */
function drawFrame({ pathname, search }: URL): string {
  return renderToString(
    <StaticRouter location={pathname + search}>
      <Application client={createQueryClient()} />
    </StaticRouter>,
  )
}
