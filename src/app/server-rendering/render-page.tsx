import type { QueryClient } from '@tanstack/react-query'
import { renderToString } from 'react-dom/server'
import { StaticRouter } from 'react-router'
import { createQueryClient } from '@/shared/api/queries/query-client'
import type {
  PageBootstrap,
  PageData,
  PageEnvironment,
} from '@/shared/contracts/page-bootstrap.contract'
import * as introductions from '@/shared/contracts/tables/catalog-introductions'
import { setRequestOrigin } from '@/shared/env'
import { PageEnvironmentContext } from '@/shared/schedule/episode-environment'
import { notFoundSeo, type SeoMetadata, serializeStructuredData } from '@/shared/seo/document-head'
import { Application } from '../application'
import type { Introductions } from '../head/route-seo'
import { seoForPath } from '../head/seo-for-path'
import { DefaultLayout } from '../layout/app-layout'
import { PageLoadingScreen } from '../layout/page-loading-screen'
import { AppProviders } from '../providers'
import { matchRoute } from '../routes/route-table'
import { headMarkup } from './head-markup'
import { prefillPageCache, validatePageBootstrap } from './page-bootstrap'
import { pageKindFor } from './page-kind'
import { preloadRequestsMarkup } from './preload-requests'
import { seoForData } from './seo-for-data'
import { serverEnvironment } from './server-environment'

export { pageKindFor } from './page-kind'
export { serverEnvironment } from './server-environment'

/** What the places of `index.html` hold for one address, as HTML. */
export interface RenderedPage {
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
   * head and a frame are ready.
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
export async function renderPage(request: FirstPageRequest): Promise<RenderedPage> {
  try {
    return await drawFirstPage(request)
  } catch (error) {
    if (!request.data) throw error
    console.error('A page goes out without its data:', String(error))
    return drawFirstPage({ ...request, data: undefined })
  }
}

async function drawFirstPage(request: FirstPageRequest): Promise<RenderedPage> {
  const { url, data } = request
  const drawn = data ? await drawPage(request, data) : await drawFrame(request)
  setRequestOrigin(url.origin)
  return {
    status: statusOf(request),
    head: headMarkup(seoFor(request, introductions), url.pathname) + preloadRequestsMarkup(url),
    file: matchRoute(url.pathname).route.page.file,
    ...drawn,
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
  const app = await draw(url, environment, client)
  const json = serializeStructuredData(bootstrap)
  return {
    app,
    // A page that couldn't be drawn is the browser's.
    bootstrap: app && `<script id="page-bootstrap" type="application/json">${json}</script>`,
  }
}

/** What can be seen of a page before its data and its viewer are known. It stands until the browser's page comes. */
async function drawFrame({ url, now, timeZone }: FirstPageRequest) {
  const app = await draw(url, serverEnvironment(now, timeZone), createQueryClient())
  return { app, bootstrap: '' }
}

/** The application at an address, with what the cache holds. Empty when the page has thrown. */
async function draw(
  { pathname, search, origin }: URL,
  environment: PageEnvironment,
  client: QueryClient,
): Promise<string> {
  await matchRoute(pathname).route.page.load()
  // From here on nothing waits: another request could set another origin.
  setRequestOrigin(origin)
  const app = renderToString(
    <PageEnvironmentContext value={environment}>
      <StaticRouter location={pathname + search}>
        <Application client={client} />
      </StaticRouter>
    </PageEnvironmentContext>,
  )
  // A page that has thrown leaves this mark: the browser had better begin anew.
  return app.includes('<!--$!-->') ? '' : app
}

/** What `index.html` itself shows where no server draws: the header, and the place of a page whose address is unknown. */
export function renderPlaceholderPage(): string {
  return renderToString(
    <StaticRouter location="/">
      <AppProviders client={createQueryClient()}>
        <DefaultLayout>
          <PageLoadingScreen />
        </DefaultLayout>
      </AppProviders>
    </StaticRouter>,
  )
}
