import { parseCatalogId } from '@/shared/places/catalog-addresses'
import { discoveryRouteFor, parseDiscoveryPage } from '@/shared/places/discovery-routes'
import { seoForPath } from '../head/seo-for-path'
import { matchRoute } from '../routes/route-table'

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

/** Kinds that an address either has or hasn't, whatever its parameters. */
const plainKinds: Readonly<Record<string, PageKind>> = {
  '/': { kind: 'home' },
  '/new-episodes': { kind: 'episodes' },
  '/themes': { kind: 'themes' },
  '/years': { kind: 'years' },
  '/streamers': { kind: 'streamers' },
  // Those that are lists have been found already: these are lists of nothing.
  '/genre/:genre': notFound,
  '/themes/:theme': notFound,
  '/years/:year': notFound,
  '/years/:year/:season': notFound,
  '*': notFound,
}

export function pageKindFor(pathname: string, search = ''): PageKind {
  const match = matchRoute(pathname)
  if (!match) return notFound
  const list = discoveryRouteFor(pathname)
  if (list) {
    const page = parseDiscoveryPage(search)
    if (page === null) return notFound
    const { endpoint, perPage, queryKey } = list
    return { kind: 'discovery', endpoint, perPage, page, queryKey: queryKey(page) }
  }
  const { route, params } = match
  const plain = plainKinds[route.path]
  if (plain) return plain
  if (route.path.startsWith('/streamers/')) return streamerKind(params)
  if (route.path.startsWith('/anime/')) {
    const animeId = parseCatalogId(params['id'])
    if (animeId === null) return notFound
    return { kind: route.path === '/anime/:id' ? 'anime' : 'similar', animeId }
  }
  if (seoForPath(pathname).indexable) return { kind: 'static' }
  return route.path === '/games/:gameId' ? notFound : { kind: 'client' }
}

function streamerKind(params: Readonly<Record<string, string>>): PageKind {
  const { streamerId = '', animeId } = params
  if (!/^[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}$/.test(streamerId)) {
    return notFound
  }
  if (animeId === undefined) return { kind: 'streamer', streamerId }
  const id = parseCatalogId(animeId)
  return id === null ? notFound : { kind: 'streamer', streamerId, animeId: id }
}
