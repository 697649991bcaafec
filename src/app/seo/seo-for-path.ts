/*
 * Resolves a URL to complete SEO metadata. The query is checked first, since an invalid page
 * number makes a paginated list not found. Then the matched route supplies a title, and its head
 * function overrides cautious defaults. Finally the page number is added to lists, and indexable
 * pages without structured data of their own get a general web page record.
 */
import { notFoundSeo, type SeoMetadata } from '@/shared/seo/document-head'
import { webPageStructuredData } from '@/shared/seo/structured-data'
import {
  discoveryPagePath,
  discoveryRouteFor,
  parseDiscoveryPage,
} from '@/shared/urls/discovery-routes'
import { matchRoute, type RouteMatch } from '../routes/route-table'
import type { Introductions } from './route-seo'

/**
 * Chooses between the titles of routes that have one for each audience.
 */
type Audience = 'public' | 'administrator'

/** A URL's SEO metadata, except for pages that set their own from their data (`writesOwnHead`). */
export function seoForPath(
  pathname: string,
  search = '',
  audience: Audience = 'public',
  introductions?: Introductions,
): SeoMetadata {
  const list = discoveryRouteFor(pathname)
  const page = parseDiscoveryPage(search)
  // An invalid page number matters for paginated lists only; on other paths the query is ignored.
  if (list && page === null) return { ...notFoundSeo, path: pathname }
  const route = seoForRoute(pathname, audience, introductions)
  // For `/top?page=2` this sets the path to `/top?page=2` and adds the number to the title.
  const seo = list && page ? withPageNumber(route, discoveryPagePath(list.path, page), page) : route
  const { title, description, path, indexable, structuredData } = seo
  // The home page has no title and is left as it is; so are games, which bring their own records.
  if (!indexable || structuredData || path === undefined || title === null) return seo
  return {
    ...seo,
    structuredData: (origin) => webPageStructuredData(path, title, description, origin),
  }
}

function withPageNumber(seo: SeoMetadata, path: string, page: number): SeoMetadata {
  // Page 1 keeps the plain title but still takes the list's path, so `/top?page=1` and `/top` have
  // one canonical URL.
  return page === 1 ? { ...seo, path } : { ...seo, path, title: `${seo.title} — страница ${page}` }
}

/** Ignores the page number of a paginated list. */
function seoForRoute(
  pathname: string,
  audience: Audience,
  introductions: Introductions | undefined,
): SeoMetadata {
  const match = matchRoute(pathname)
  // A route without a head function yields undefined, which leaves the defaults in place. Only
  // null means that the page doesn't exist.
  const head = match.route.head?.({ pathname, params: match.params, introductions })
  if (head === null || match.route.kind === 'not-found') return { ...notFoundSeo, path: pathname }
  return {
    title: routeTitle(match, audience),
    description: 'Страница Vantik.',
    indexable: false,
    path: pathname,
    ...head,
  }
}

function routeTitle({ route, params }: RouteMatch, audience: Audience): string | null {
  const { title } = route
  if (typeof title === 'function') return title(params)
  return title === null || typeof title === 'string' ? title : title[audience]
}
