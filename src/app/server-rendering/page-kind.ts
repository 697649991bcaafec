import { parseCatalogId } from '@/shared/urls/catalog-paths'
import { discoveryRouteFor, parseDiscoveryPage } from '@/shared/urls/discovery-routes'
import { seoForPath } from '../head/seo-for-path'
import { matchRoute, type RouteMatch } from '../routes/route-table'

/** What the server needs to draw an address's first page. */
export type PageKind =
  | { kind: 'home' | 'episodes' | 'themes' | 'years' | 'streamers' }
  | { kind: 'anime' | 'similar'; animeId: number }
  | { kind: 'streamer'; streamerId: string; animeId?: number }
  | {
      kind: 'discovery'
      endpoint: string
      perPage: number
      page: number
      queryKey: readonly unknown[]
    }
  /** Nothing but the address. */
  | { kind: 'static' }
  /** Only the browser can draw the page, because it depends on who looks. */
  | { kind: 'client' }
  | { kind: 'not-found' }

const notFound: PageKind = { kind: 'not-found' }
const streamerPattern = /^[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}$/

/** The kind that the route table names, with what the address says of it. */
export function pageKindFor(pathname: string, search = ''): PageKind {
  const { route, params } = matchRoute(pathname)
  const { kind = 'client' } = route
  switch (kind) {
    case 'anime':
    case 'similar': {
      const animeId = parseCatalogId(params['id'])
      return animeId === null ? notFound : { kind, animeId }
    }
    case 'discovery':
      return listKind(pathname, search)
    case 'streamer':
      return streamerKind(params)
    case 'static':
      // There is no page of a game that isn't on offer.
      return seoForPath(pathname).indexable ? { kind } : notFound
    default:
      return { kind }
  }
}

function listKind(pathname: string, search: string): PageKind {
  const list = discoveryRouteFor(pathname)
  const page = parseDiscoveryPage(search)
  if (!list || page === null) return notFound
  const { endpoint, perPage, queryKey } = list
  return { kind: 'discovery', endpoint, perPage, page, queryKey: queryKey(page) }
}

function streamerKind({ streamerId = '', animeId }: RouteMatch['params']): PageKind {
  if (!streamerPattern.test(streamerId)) return notFound
  if (animeId === undefined) return { kind: 'streamer', streamerId }
  const id = parseCatalogId(animeId)
  return id === null ? notFound : { kind: 'streamer', streamerId, animeId: id }
}
