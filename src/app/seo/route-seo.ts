/*
 * Computes the part of a page's SEO metadata that depends on its URL parameters or on loaded
 * texts. `seoForRoute` calls a route's head function and spreads the result over its defaults, so
 * the three kinds of result differ. A filled object makes the page indexable under its canonical
 * path, an empty one keeps the defaults (not indexable), and null turns the page into the
 * not-found page.
 */
import { collectionPageTexts } from '@/shared/seo/collection-texts'
import type { SeoMetadata } from '@/shared/seo/document-head'
import { genreHeading, genreLabel, resolveGenre } from '@/shared/ui/anime/genres'
import { parseCatalogId, parseCollectionRoute } from '@/shared/urls/catalog-paths'
import { seoForGame } from './game-seo'

/** Introductory texts of genres and themes. They are too long for the main chunk: `useIntroductions` loads them. */
export type Introductions = typeof import('@/shared/contracts/tables/catalog-introductions')

interface HeadRequest {
  /**
   * The whole path, which `collectionHead` parses itself instead of reading `params`.
   */
  pathname: string
  params: Readonly<Record<string, string | undefined>>
  /**
   * Undefined until the texts are loaded; the heads then fall back to shorter descriptions.
   */
  introductions: Introductions | undefined
}

/** SEO metadata beyond the route's title; null when the page doesn't exist. */
export type RouteHead = (request: HeadRequest) => Partial<SeoMetadata> | null

export function fixedHead(
  path: string,
  texts: Pick<SeoMetadata, 'title' | 'description' | 'structuredData'>,
): RouteHead {
  const { title, description, structuredData } = texts
  const head = { title, description, structuredData, indexable: true, path }
  // The same object is returned for each request, so callers must copy it rather than change it.
  return () => head
}

/** `below` is the rest of the path after `/anime/:id`. */
export function animeHead(below = ''): RouteHead {
  return ({ params }) => {
    const id = parseCatalogId(params['id'])
    // A malformed id such as `05` keeps the route's title but gets no canonical URL.
    return id === null ? {} : { indexable: true, path: `/anime/${id}${below}` }
  }
}

export const genreHead: RouteHead = ({ params, introductions }) => {
  // Accepts a genre's label as well as its key: `Фантастика` resolves to `Sci-Fi`, so both
  // spellings share one canonical path.
  const genre = resolveGenre(params['genre'] ?? '')
  if (!genre) return {}
  // Also serves as the description while the introductions aren't loaded.
  const heading = genreHeading(genreLabel(genre) ?? genre)
  return {
    title: `${heading}: лучшие сериалы и фильмы`,
    description: introductions?.genreIntroductions[genre] ?? heading,
    indexable: true,
    path: `/genre/${encodeURIComponent(genre)}`,
  }
}

export const collectionHead: RouteHead = ({ pathname, introductions }) => {
  const collection = parseCollectionRoute(pathname)
  // Unlike an unknown genre, an unknown collection counts as a missing page.
  if (!collection) return null
  const { title, description } = collectionPageTexts(collection, introductions?.themeIntroductions)
  return { title, description, indexable: true, path: collection.path }
}

export const gameHead: RouteHead = ({ params }) => seoForGame(params['gameId'] ?? '')
