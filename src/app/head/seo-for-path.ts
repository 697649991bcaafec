/*
 * Works out the head of an address: its title, description, path, whether it may be indexed, and
 * its structured data. `seoForPath` takes the page number from the query, has `seoForRoute` choose
 * a head for the matched route, then adjusts it for later pages of a list and adds general
 * structured data where it applies. Games, collections and genres have branches of their own, and
 * the rest ends in `seoForPlainRoute`. No state is kept, so the same arguments can be evaluated
 * during a render as often as needed.
 */
import { legalDocuments } from '@/shared/contracts/tables/legal'
import { parseCatalogId, parseCollectionRoute } from '@/shared/places/catalog-addresses'
import { collectionPageTexts } from '@/shared/places/collection-texts'
import {
  discoveryPagePath,
  discoveryRouteFor,
  parseDiscoveryPage,
} from '@/shared/places/discovery-routes'
import { notFoundSeo, type SeoMetadata } from '@/shared/places/document-head'
import { pageSeoTexts } from '@/shared/places/page-texts'
import { aboutPageStructuredData, webPageStructuredData } from '@/shared/places/structured-data'
import { genreHeading, genreLabel, resolveGenre } from '@/shared/ui/anime/genres'
import { matchRoute, type RouteMatch } from '../routes/route-table'
import { seoForGame } from './game-seo'

/**
 * Selects between the two titles of a route whose title is given per audience. Other kinds of
 * title ignore it.
 */
export type Audience = 'public' | 'administrator'

/** What genres and themes say of themselves. Too long for the first script: `useIntroductions` brings them. */
export type Introductions = typeof import('@/shared/contracts/tables/catalog-introductions')

type StaticPageSeo = Pick<SeoMetadata, 'title' | 'description' | 'structuredData'>

/** The pages that are always the same. */
const staticPageSeo: Readonly<Record<string, StaticPageSeo>> = {
  ...pageSeoTexts,
  '/about': { ...pageSeoTexts['/about'], structuredData: aboutPageStructuredData },
  ...Object.fromEntries(legalDocuments.map((document) => [document.path, document])),
}
/**
 * These must be spelled exactly as in the route table, because they are compared with
 * `match.route.path` as strings. A pattern changed only there would fall through to
 * `seoForPlainRoute`.
 */
const collectionRoutes = ['/themes/:theme', '/years/:year', '/years/:year/:season']
const animeRoutes = ['/anime/:id', '/anime/:id/similar']

/** The head of an address, complete except for pages that know more of themselves and write their own. */
export function seoForPath(
  pathname: string,
  search = '',
  audience: Audience = 'public',
  introductions?: Introductions,
): SeoMetadata {
  const list = discoveryRouteFor(pathname)
  const page = parseDiscoveryPage(search)
  // A page that parses to null makes the address not found only on a discovery list. Elsewhere the
  // query has no influence on the head.
  if (list && page === null) return { ...notFoundSeo, path: pathname }
  const route = seoForRoute(pathname, audience, introductions)
  const seo = list && page ? pageOfList(route, discoveryPagePath(list.path, page), page) : route
  const { title, description, path, indexable, structuredData } = seo
  // The checks of the path and the title also narrow their types for the closure below. Structured
  // data that a page brings itself, as `/about` does, is kept.
  if (!indexable || structuredData || path === undefined || title === null) return seo
  return {
    ...seo,
    // The origin isn't known here, so the caller supplies it when it needs the data.
    structuredData: (origin) => webPageStructuredData(path, title, description, origin),
  }
}

/**
 * Page 1 keeps the plain title. With page 3, a title "Аниме" becomes "Аниме — страница 3".
 */
function pageOfList(seo: SeoMetadata, path: string, page: number): SeoMetadata {
  return page === 1 ? { ...seo, path } : { ...seo, path, title: `${seo.title} — страница ${page}` }
}

/** The head of an address without regard to the page of a list. */
function seoForRoute(
  pathname: string,
  audience: Audience,
  introductions: Introductions | undefined,
): SeoMetadata {
  const match = matchRoute(pathname)
  const notFound = { ...notFoundSeo, path: pathname }
  if (!match || match.route.path === '*') return notFound
  const { path } = match.route
  // A game id that yields no head counts as not found, and so does a missing one, which is looked
  // up as an empty string.
  if (path === '/games/:gameId') return seoForGame(match.params['gameId'] ?? '') ?? notFound
  if (collectionRoutes.includes(path)) {
    const collection = parseCollectionRoute(pathname)
    if (!collection) return notFound
    const texts = collectionPageTexts(collection, introductions?.themeIntroductions)
    return {
      title: texts.title,
      description: texts.description,
      indexable: true,
      path: collection.path,
    }
  }
  // A genre that doesn't resolve isn't rejected here: it goes on to `seoForPlainRoute`.
  const genre = path === '/genre/:genre' ? resolveGenre(match.params['genre'] ?? '') : null
  if (genre) {
    const heading = genreHeading(genreLabel(genre) ?? genre)
    // The path comes from the resolved genre and not from the address, so spellings that resolve
    // alike share one path. Without the introductions the heading serves as the description.
    return {
      title: `${heading}: лучшие сериалы и фильмы`,
      description: introductions?.genreIntroductions[genre] ?? heading,
      indexable: true,
      path: `/genre/${encodeURIComponent(genre)}`,
    }
  }
  return seoForPlainRoute(pathname, match, audience)
}

function seoForPlainRoute(pathname: string, match: RouteMatch, audience: Audience): SeoMetadata {
  const { path } = match.route
  const entry = staticPageSeo[path]
  // Stays null for other routes and for ids that don't parse, which then keep the requested
  // pathname and need a static entry to be indexable.
  const animeId = animeRoutes.includes(path) ? parseCatalogId(match.params['id']) : null
  // With a parsed id of 42 and no static entry, `/anime/:id/similar` gets the path
  // `/anime/42/similar`.
  return {
    title: entry?.title ?? routeTitle(match, audience),
    description: entry?.description ?? 'Страница Vantik.',
    indexable: entry !== undefined || animeId !== null,
    path: entry ? path : animeId === null ? pathname : path.replace(':id', String(animeId)),
    structuredData: entry?.structuredData,
  }
}

function routeTitle({ route, params }: RouteMatch, audience: Audience): string | null {
  const { title } = route
  if (typeof title === 'function') return title(params)
  return title === null || typeof title === 'string' ? title : title[audience]
}
