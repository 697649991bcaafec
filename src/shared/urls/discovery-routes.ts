/*
 * Finds the paginated list that a pathname shows, with its endpoint, page size and query key.
 * `discoveryRouteFor` tries the fixed lists, then themes and periods, then genres, and gives null
 * if none fits. The two functions at the end read the page number from a query string and write it
 * into a path.
 */
import { animeKeys } from '@/shared/api/queries/query-keys'
import { validateCatalogBrowseQuery } from '@/shared/contracts/catalog.contract'
import { catalogPageLimits } from '@/shared/contracts/tables/catalog'
import { resolveGenre } from '@/shared/ui/anime/genres'
import { parseCollectionRoute } from './catalog-paths'
import { pathParameters } from './path-parameters'

/** A paginated list of titles. */
interface DiscoveryRoute {
  /** The canonical path. */
  path: string
  endpoint: string
  perPage: number
  /** The key of the infinite query that starts at a page. */
  queryKey: (page: number) => readonly unknown[]
}

const { gridPageSize, listPageSize } = catalogPageLimits

/**
 * The endpoint equals the canonical path for all these lists.
 */
function discoveryRoute(
  path: string,
  perPage: number,
  queryKey: DiscoveryRoute['queryKey'],
): DiscoveryRoute {
  return { path, endpoint: path, perPage, queryKey }
}

/**
 * The page size is passed twice, to the route and into its key; both must stay the same.
 */
export const discoveryRoutes: readonly DiscoveryRoute[] = [
  discoveryRoute('/trending', gridPageSize, (page) =>
    animeKeys.trendingInfinite(gridPageSize, undefined, page),
  ),
  discoveryRoute('/top', gridPageSize, (page) =>
    animeKeys.topInfinite(gridPageSize, undefined, page),
  ),
  discoveryRoute('/new', listPageSize, (page) =>
    animeKeys.newInfinite(listPageSize, undefined, page),
  ),
]

export function discoveryRouteFor(pathname: string): DiscoveryRoute | null {
  const fixed = discoveryRoutes.find(({ path }) => pathParameters(path, pathname))
  if (fixed) return fixed
  const collection = parseCollectionRoute(pathname)
  if (collection) {
    const { path } = collection
    return discoveryRoute(path, gridPageSize, (page) =>
      animeKeys.collectionInfinite(path, gridPageSize, page),
    )
  }
  const genre = resolveGenre(pathParameters('/genre/:genre', pathname)?.['genre'] ?? '')
  if (!genre) return null
  // The path holds the encoded genre, but the query key the plain one.
  return discoveryRoute(`/genre/${encodeURIComponent(genre)}`, gridPageSize, (page) =>
    animeKeys.genreInfinite(genre, gridPageSize, undefined, page),
  )
}

/** The `page` parameter, or null if it is invalid or repeated. */
export function parseDiscoveryPage(search: string): number | null {
  // `get` would return the first value and hide a repeated parameter.
  const pages = new URLSearchParams(search).getAll('page')
  const [text, ...more] = pages
  if (text === undefined) return 1
  // An empty `?page=` fails the pattern and gives null, unlike a missing parameter, which means
  // page 1.
  if (more.length > 0 || !/^[1-9]\d*$/.test(text)) return null
  const page = Number(text)
  return validateCatalogBrowseQuery({ page }) ? page : null
}

export function discoveryPagePath(path: string, page: number): string {
  // The first page has no parameter, so it has one address; `parseDiscoveryPage` reads that back
  // as 1. The path must not have a query string yet.
  return page === 1 ? path : `${path}?page=${page}`
}
