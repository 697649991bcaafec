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
import { DefaultLayout } from '../layout/app-layout'
import { PageLoadingScreen } from '../layout/page-loading-screen'
import { AppProviders } from '../providers'
import { matchRoute } from '../routes/route-table'
import type { Introductions } from '../seo/route-seo'
import { seoForPath } from '../seo/seo-for-path'
import { headMarkup } from './head-markup'
import { prefillPageCache, validatePageBootstrap } from './page-bootstrap'
import { pageKindFor } from './page-kind'
import { preloadRequestsMarkup } from './preload-requests'
import { seoForData } from './seo-for-data'
import { serverEnvironment } from './server-environment'

export { pageKindFor } from './page-kind'
export { serverEnvironment } from './server-environment'

/** HTML for the placeholders in `index.html`. */
export interface RenderedPage {
  /** 404 when the page doesn't exist, 503 when its data is unavailable. */
  status: number
  head: string
  app: string
  bootstrap: string
  /** The page's source file: its chunks and styles are linked in the head, whether the page was rendered or not. */
  file: string | undefined
}

interface RenderRequest {
  url: URL
  /**
   * Null when there is no such anime, list and so on. Without data only the head and the page's static parts are
   * rendered; the browser does the rest.
   */
  data?: PageData | null | undefined
  /** When the data was fetched. */
  now: Date
  /** Used for dates until the browser's own time zone is known. */
  timeZone: string
}

/**
 * Renders a page on the server, for the browser to hydrate. Data that breaks its contract, as when the API is newer than
 * this build, is treated as missing.
 */
export async function renderPage(request: RenderRequest): Promise<RenderedPage> {
  try {
    return await renderDocument(request)
  } catch (error) {
    if (!request.data) throw error
    console.error('A page goes out without its data:', String(error))
    return renderDocument({ ...request, data: undefined })
  }
}

async function renderDocument(request: RenderRequest): Promise<RenderedPage> {
  const { url, data } = request
  const rendered = data ? await renderWithData(request, data) : await renderWithoutData(request)
  setRequestOrigin(url.origin)
  return {
    status: statusOf(request),
    head: headMarkup(seoFor(request, introductions), url.pathname) + preloadRequestsMarkup(url),
    file: matchRoute(url.pathname).route.page.file,
    ...rendered,
  }
}

function statusOf({ url, data }: RenderRequest): number {
  const { kind } = pageKindFor(url.pathname, url.search)
  if (kind === 'not-found' || data === null) return 404
  return data || kind === 'client' ? 200 : 503
}

function seoFor({ url, data, timeZone }: RenderRequest, texts: Introductions): SeoMetadata {
  const { pathname, search } = url
  if (data === null) return notFoundSeo
  const seo = data && seoForData(pageKindFor(pathname, search), data, timeZone)
  return seo ?? seoForPath(pathname, search, 'public', texts)
}

async function renderWithData({ url, now, timeZone }: RenderRequest, data: PageData) {
  const { pathname, search } = url
  const environment = serverEnvironment(now, timeZone)
  const bootstrap: PageBootstrap = { pathname, updatedAt: now.getTime(), environment, data }
  const client = createQueryClient()
  prefillPageCache(client, await validatePageBootstrap(bootstrap, pathname, search))
  const app = await renderApplication(url, environment, client)
  const json = serializeStructuredData(bootstrap)
  return {
    app,
    // Without a bootstrap the browser renders the page instead of hydrating it.
    bootstrap: app && `<script id="page-bootstrap" type="application/json">${json}</script>`,
  }
}

/** Shows the page's static parts until the browser replaces them. */
async function renderWithoutData({ url, now, timeZone }: RenderRequest) {
  const app = await renderApplication(url, serverEnvironment(now, timeZone), createQueryClient())
  return { app, bootstrap: '' }
}

/** Empty when the page has thrown. */
async function renderApplication(
  { pathname, search, origin }: URL,
  environment: PageEnvironment,
  client: QueryClient,
): Promise<string> {
  await matchRoute(pathname).route.page.load()
  // The origin is global: everything up to the end of rendering must be synchronous, or another request could change it.
  setRequestOrigin(origin)
  const app = renderToString(
    <PageEnvironmentContext value={environment}>
      <StaticRouter location={pathname + search}>
        <Application client={client} />
      </StaticRouter>
    </PageEnvironmentContext>,
  )
  // React's marker for a Suspense boundary whose content has thrown.
  return app.includes('<!--$!-->') ? '' : app
}

/** For the built `index.html`, where there is no server rendering: the header and a loading screen. */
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
