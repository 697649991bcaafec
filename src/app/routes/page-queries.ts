import type { FetchQueryOptions, QueryClient, QueryKey } from '@tanstack/react-query'
import { animeDetailQuery } from '@/catalog/anime-detail'
import { animeThemesQuery, catalogYearsQuery, similarAnimeQuery } from '@/catalog/collections'
import { fetchCollectionPage } from '@/catalog/collections-api'
import { catalogPagesQuery } from '@/catalog/discovery'
import { type PageKind, pageKindFor } from '../first-page/page-kind'

interface PageQuery {
  queryKey: QueryKey
  begin: (client: QueryClient) => Promise<void>
}

/**
 * Begins to read what the page of an address shows, with the queries of the page itself: it finds the reply in the
 * cache, or on its way. Returns what gives that up, unless the page has come by then.
 */
export function readAhead(
  client: QueryClient,
  { pathname, search }: Pick<URL, 'pathname' | 'search'>,
): () => void {
  const query = firstQuery(pageKindFor(pathname, search))
  void query?.begin(client)
  return () => {
    if (!query) return
    void client.cancelQueries({ queryKey: query.queryKey, exact: true, type: 'inactive' })
  }
}

function firstQuery(page: PageKind): PageQuery | null {
  switch (page.kind) {
    case 'anime':
      return one(animeDetailQuery(page.animeId))
    case 'similar':
      return one(similarAnimeQuery(page.animeId))
    case 'themes':
      return one(animeThemesQuery)
    case 'years':
      return one(catalogYearsQuery)
    case 'discovery':
      return list(page)
    default:
      return null
  }
}

function one<Data, Key extends QueryKey>(
  options: FetchQueryOptions<Data, Error, Data, Key>,
): PageQuery {
  return { queryKey: options.queryKey, begin: (client) => client.prefetchQuery(options) }
}

function list(page: Extract<PageKind, { kind: 'discovery' }>): PageQuery {
  const { queryKey, endpoint, perPage, page: startPage } = page
  const fetchPage = (number: number, signal: AbortSignal) =>
    fetchCollectionPage(endpoint, number, perPage, signal)
  const options = catalogPagesQuery({ queryKey, fetchPage, pageSize: perPage, startPage })
  return { queryKey, begin: (client) => client.prefetchInfiniteQuery(options) }
}
