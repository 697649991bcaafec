/*
 * Works out from an address which queries its page will make, and starts them ahead of the visit.
 * Each query's options are wrapped in a common shape of key and prefetch function, so that plain
 * and infinite queries can share one list. That list is walked twice: once to start the requests,
 * and again if the caller cancels.
 */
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

/**
 * The key is kept beside the function because cancelling finds a query by its key.
 */
interface PageQuery {
  queryKey: QueryKey
  prefetch: (client: QueryClient) => Promise<void>
}

export type PageUrl = Pick<URL, 'pathname' | 'search' | 'hash'>

/**
 * Prefetches a page's data with the page's own query options. Returns a function that cancels the requests, except for
 * those that a page is using by then.
 */
export async function prefetchPageData(
  client: QueryClient,
  viewer: AuthSessionState,
  { pathname, search, hash }: PageUrl,
): Promise<() => void> {
  const page = pageKindFor(pathname, search)
  // The lookup needs the exact path: '/messages' has an entry, while '/messages/5' has none and
  // goes on to the public queries.
  const viewerQuery = viewer.status === 'authenticated' ? viewerQueries[pathname] : undefined
  const queries = viewerQuery ? [await viewerQuery(viewer)] : publicQueries(page)
  const isWatchLink = page.kind === 'anime' && hash === watchHash
  // Adding to the list is harmless to later calls, since it is built anew for each one.
  if (isWatchLink) queries.push(single(playerCatalogQueryOptions(page.animeId, defaultProvider)))
  // Nothing waits for the requests, so the caller gets its cancel function while they are still
  // running. TanStack Query's prefetch methods swallow errors, so no rejection goes unhandled
  // here.
  for (const { prefetch } of queries) void prefetch(client)
  // The player's chunk too. The page loads it again if this fails, and shows the error.
  if (isWatchLink) loadScript(() => import('@/catalog-pages/anime/anime-player')).catch(() => {})
  return () => {
    for (const { queryKey } of queries) {
      // 'inactive' spares a query that a mounted component observes. Without `exact`, the key
      // would also match longer keys that begin with it.
      void client.cancelQueries({ queryKey, exact: true, type: 'inactive' })
    }
  }
}

/** For pages of signed-in viewers. Their queries are lazily loaded, because guests don't need them. */
const viewerQueries: Readonly<Record<string, (viewer: AuthSessionState) => Promise<PageQuery>>> = {
  '/feed': async (viewer) => {
    const { postFeedQuery } = await loadScript(() => import('@/social/feed/posts/posts-api'))
    return infinite(postFeedQuery(viewer))
  },
  '/messages': async (viewer) => {
    const module = await loadScript(() => import('@/social/messaging/conversations-api'))
    return single(module.conversationsQuery(viewer))
  },
}

/**
 * A kind of page without an entry here gets an empty list, so nothing is requested for it.
 */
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
  // The signal is passed on so that cancelling the query can reach the request itself.
  const fetchPage = (number: number, signal: AbortSignal) =>
    fetchCollectionPage(endpoint, number, pageSize, signal)
  return infinite(infiniteCatalogQuery({ queryKey, fetchPage, pageSize, startPage }))
}

/**
 * The options stay inside the closure with their own data and key types, so queries of different
 * types fit in one array.
 */
function single<Data, Key extends QueryKey>(
  options: FetchQueryOptions<Data, Error, Data, Key>,
): PageQuery {
  return { queryKey: options.queryKey, prefetch: (client) => client.prefetchQuery(options) }
}

function infinite<Data, Key extends QueryKey, Page>(
  options: FetchInfiniteQueryOptions<Data, Error, Data, Key, Page>,
): PageQuery {
  return { queryKey: options.queryKey, prefetch: (client) => client.prefetchInfiniteQuery(options) }
}
