import type {
  FetchInfiniteQueryOptions,
  FetchQueryOptions,
  QueryClient,
  QueryKey,
} from '@tanstack/react-query'
import { animeDetailQuery } from '@/catalog/api/anime-detail-api'
import {
  animeThemesQuery,
  catalogYearsQuery,
  fetchCollectionPage,
  similarAnimeQuery,
} from '@/catalog/api/collections-api'
import { infiniteCatalogQuery } from '@/catalog/api/infinite-catalog-query'
import { defaultProvider } from '@/player/providers/player-providers'
import { playerCatalogQueryOptions } from '@/player/sources/player-catalog-api'
import type { AuthSessionState } from '@/shared/session/session-scope'
import { loadScript } from '@/shared/ui/on-demand/load-script'
import { watchHash } from '@/shared/urls/catalog-paths'
import { type PageKind, pageKindFor } from '../server-rendering/page-kind'

interface PageQuery {
  queryKey: QueryKey
  begin: (client: QueryClient) => Promise<void>
}

export type Address = Pick<URL, 'pathname' | 'search' | 'hash'>

/**
 * Begins to read what the page of an address shows, with the queries of the page itself: it finds the reply in the
 * cache, or on its way. Returns what gives that up, unless the page has come by then.
 */
export async function prefetchPageData(
  client: QueryClient,
  viewer: AuthSessionState,
  { pathname, search, hash }: Address,
): Promise<() => void> {
  const page = pageKindFor(pathname, search)
  const own = viewer.status === 'authenticated' ? ownPages[pathname] : undefined
  const queries = own ? [await own(viewer)] : publicQueries(page)
  const isForFilm = page.kind === 'anime' && hash === watchHash
  if (isForFilm) queries.push(single(playerCatalogQueryOptions(page.animeId, defaultProvider)))
  for (const { begin } of queries) void begin(client)
  // A viewer who wants the film needs the player next. Its place on the page asks again, and tells of a failure.
  if (isForFilm) loadScript(() => import('@/catalog-pages/anime/anime-player')).catch(() => {})
  return () => {
    for (const { queryKey } of queries) {
      void client.cancelQueries({ queryKey, exact: true, type: 'inactive' })
    }
  }
}

/** The viewer's own pages. What checks their replies comes beside the page's script: guests have no use for it. */
const ownPages: Readonly<Record<string, (viewer: AuthSessionState) => Promise<PageQuery>>> = {
  '/feed': async (viewer) => {
    const { postFeedQuery } = await loadScript(() => import('@/social/feed/posts/posts-api'))
    return pages(postFeedQuery(viewer))
  },
  '/messages': async (viewer) => {
    const module = await loadScript(() => import('@/social/messaging/conversations-api'))
    return single(module.conversationsQuery(viewer))
  },
}

function publicQueries(page: PageKind): PageQuery[] {
  switch (page.kind) {
    case 'anime':
      return [single(animeDetailQuery(page.animeId))]
    case 'similar':
      return [single(similarAnimeQuery(page.animeId))]
    case 'themes':
      return [single(animeThemesQuery)]
    case 'years':
      return [single(catalogYearsQuery)]
    case 'discovery':
      return [list(page)]
    default:
      return []
  }
}

function list(page: Extract<PageKind, { kind: 'discovery' }>): PageQuery {
  const { queryKey, endpoint, perPage: pageSize, page: startPage } = page
  const fetchPage = (number: number, signal: AbortSignal) =>
    fetchCollectionPage(endpoint, number, pageSize, signal)
  return pages(infiniteCatalogQuery({ queryKey, fetchPage, pageSize, startPage }))
}

function single<Data, Key extends QueryKey>(
  options: FetchQueryOptions<Data, Error, Data, Key>,
): PageQuery {
  return { queryKey: options.queryKey, begin: (client) => client.prefetchQuery(options) }
}

function pages<Data, Key extends QueryKey, Page>(
  options: FetchInfiniteQueryOptions<Data, Error, Data, Key, Page>,
): PageQuery {
  return { queryKey: options.queryKey, begin: (client) => client.prefetchInfiniteQuery(options) }
}
