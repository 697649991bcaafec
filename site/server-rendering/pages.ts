/*
 * Answers page URLs with HTML documents rendered on the server. `servePage` lets the client's own
 * code decide which kind of page a URL is, runs the loader of that kind on the world, renders the
 * result and puts it into `index.html`. Loaders read the world anew for each request. Whatever
 * depends on the build comes from the `Host`.
 */
import type { PageKind } from '@/app/server-rendering/page-kind'
import { serverEnvironment } from '@/app/server-rendering/server-environment'
import type { NewEpisodeResponse } from '@/shared/contracts/new-episodes.contract'
import type { PageData } from '@/shared/contracts/page-bootstrap.contract'
import { catalogPageLimits } from '@/shared/contracts/tables/catalog'
import { catalog } from '../catalog/catalog'
import { episodesBetween } from '../catalog/filter-and-sort'
import { listPage } from '../catalog/lists'
import { themeCounts, yearCounts } from '../catalog/themes-and-years'
import type { World } from '../state-and-clock'
import { streamers } from '../streamers/streamers'
import { secureMediaScript } from '../video/secure-media'
import { fillTemplate } from './html-template'

/**
 * Ties the page's parameters and the returned data to the same kind, so a loader can't return the
 * data of another page.
 */
type Loader<Kind extends PageData['kind']> = (
  world: World,
  page: Extract<PageKind, { kind: Kind }>,
) => Extract<PageData, { kind: Kind }> | null

/**
 * Loads the data of server-rendered pages, null if the page doesn't exist. All other pages are rendered by the browser.
 */
const loaders: { [Kind in PageData['kind']]: Loader<Kind> } = {
  static: () => ({ kind: 'static' }),
  anime: (world, { animeId }) => {
    const titles = catalog(world)
    // Existence is checked first, so `detail` is asked just for titles that are found.
    return titles.find(animeId) ? { kind: 'anime', anime: titles.detail(animeId) } : null
  },
  similar: (world, { animeId }) => {
    const similar = catalog(world).similar(animeId)
    return similar && { kind: 'similar', similar }
  },
  home: (world) => {
    // A list that isn't found leaves its section empty and doesn't fail the whole home page.
    const list = (path: string, size: number) =>
      listPage(world, path, { page: 1, per_page: size }) ?? []
    return {
      kind: 'home',
      trending: list('/trending', catalogPageLimits.homeTrendingLimit),
      top: list('/top', catalogPageLimits.homeTopLimit),
      newest: list('/new', catalogPageLimits.homeNewAnimeLimit),
      episodes: upcomingEpisodes(world).slice(0, catalogPageLimits.homeEpisodeLimit),
    }
  },
  discovery: (world, { endpoint, page, perPage }) => {
    const items = listPage(world, endpoint, { page, per_page: perPage })
    // An empty first page still exists, but an empty later one doesn't, nor does an unknown list.
    return items && (items.length > 0 || page === 1) ? { kind: 'discovery', items, page } : null
  },
  episodes: (world) => ({
    kind: 'episodes',
    items: upcomingEpisodes(world).slice(0, catalogPageLimits.episodePageLimit),
  }),
  themes: (world) => ({ kind: 'themes', themes: themeCounts(catalog(world).all()) }),
  years: (world) => ({ kind: 'years', years: yearCounts(catalog(world).all()) }),
  streamers: (world) => ({
    kind: 'streamers',
    directory: { items: streamers(world).directory() },
  }),
  streamer: (world, { streamerId, animeId }) => {
    const streamer = streamers(world).find(streamerId)
    // Without an `animeId` any streamer will do; with one, the streamer must have an archive of
    // that title.
    const hasArchive =
      animeId === undefined || streamer?.archives.some(({ anime }) => anime.id === animeId)
    return streamer && hasArchive ? { kind: 'streamer', streamer } : null
  },
}

/** The time zone in which the server renders the schedule. */
const timeZone = 'Europe/Moscow'

function upcomingEpisodes(world: World): NewEpisodeResponse[] {
  // The range is computed for the same time zone and clock that `servePage` gives to the renderer.
  const { startAt, endAt } = serverEnvironment(world.date(), timeZone).episodeRange
  return episodesBetween(catalog(world).all(), Date.parse(startAt), Date.parse(endAt))
}

/**
 * Just the module's type. The module itself is loaded through `loadRenderer` at each request, so
 * the host decides whether to reuse it.
 */
type Application = typeof import('@/app/server-rendering/render-page')

/** What differs between Vite's development server and the production build. */
export interface Host {
  /** `index.html` with placeholders for the rendered page. */
  indexHtml: (url: string) => Promise<string>
  loadRenderer: () => Promise<Application>
  /** Links to the styles and scripts that a source file of the client needs. */
  pageLinks: (file: string) => string
}

/** The server-rendered document of a URL. */
export async function servePage(world: World, host: Host, url: URL): Promise<Response> {
  const { pageKindFor, renderPage } = await host.loadRenderer()
  const page = pageKindFor(url.pathname, url.search)
  // Undefined for kinds without a loader. The casts are needed because TypeScript can't match a
  // loader to its page by `kind`.
  const load = loaders[page.kind as PageData['kind']] as Loader<PageData['kind']> | undefined
  // Keep undefined and null apart: undefined means that the browser loads the page, null that the
  // page doesn't exist.
  const data = load ? load(world, page as never) : undefined
  const rendered = await renderPage({ url, data, now: world.date(), timeZone })
  // Insert the script unchanged, because `addSecurityHeaders` computes its CSP hashes from the
  // same constant.
  const head = rendered.head + secureMediaScript
  const indexHtml = await host.indexHtml(url.pathname + url.search)
  return new Response(fillTemplate(indexHtml, { ...rendered, head }, host.pageLinks), {
    status: rendered.status,
    headers: { 'Content-Type': 'text/html; charset=utf-8', 'Cache-Control': 'no-cache' },
  })
}
