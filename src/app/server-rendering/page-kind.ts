import { parseCatalogId } from '@/shared/urls/catalog-paths'
import { discoveryRouteFor, parseDiscoveryPage } from '@/shared/urls/discovery-routes'
import { matchRoute, type RouteMatch } from '../routes/route-table'
import { seoForPath } from '../seo/seo-for-path'

/** What the server needs to know to fetch a page's data and render it. */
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
  /** A page without data. */
  | { kind: 'static' }
  /** Rendered in the browser only, because the page depends on the viewer. */
  | { kind: 'client' }
  | { kind: 'not-found' }

const notFound: PageKind = { kind: 'not-found' }
const streamerPattern = /^[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}$/

/** The kind from the route table, with the parameters from the URL. */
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
      // Paths of unknown games.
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
