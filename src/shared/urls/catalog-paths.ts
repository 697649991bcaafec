/*
 * Translates between catalogue URLs and the values they stand for. The parse and find functions
 * return null for what the catalogue doesn't have, the require functions throw, and the path
 * functions build addresses. `parseCollectionRoute` combines them: it reads a path and builds it
 * again from the values found.
 */
import { catalogCoordinatesConfig, catalogVocabulary } from '@/shared/contracts/tables/catalog'
import { pathParameters } from './path-parameters'

export type AnimeTheme = (typeof catalogVocabulary.themes)[number]
export type SeasonLabels = (typeof catalogVocabulary.seasons)[number]

/** A list of titles of one theme, year or season. `path` is its canonical path. */
export type CollectionRoute =
  | { kind: 'theme'; path: string; theme: AnimeTheme }
  | { kind: 'period'; path: string; year: number; season: SeasonLabels | null }

/** Null for any other spelling of a number, such as one with a sign or a leading zero. */
function parseNumber(text: string | undefined, minimum: number, maximum: number): number | null {
  // `Number` alone would also accept "+5", "007" or "1e3", giving one page several addresses.
  if (text === undefined || !/^[1-9]\d*$/.test(text)) return null
  const value = Number(text)
  // Also rejects overlong digits, which `Number` rounds or turns into Infinity.
  return value >= minimum && value <= maximum ? value : null
}

export function parseCatalogId(text: string | undefined): number | null {
  return parseNumber(text, 1, catalogCoordinatesConfig.maxCatalogId)
}

/** The player's anchor on a title's page. */
export const watchHash = '#watch'

/** For links that lead directly to the player. */
export function watchPath(animeId: number): string {
  // Doesn't check the id; text from a URL has to pass `parseCatalogId` first.
  return `/anime/${animeId}${watchHash}`
}

export function parseCatalogYear(text: string | undefined): number | null {
  return parseNumber(text, catalogVocabulary.minYear, catalogVocabulary.maxYear)
}

export function findAnimeTheme(value: string): AnimeTheme | null {
  return catalogVocabulary.themes.find((theme) => theme.value === value) ?? null
}

/**
 * For callers that can't go on without a theme; use `findAnimeTheme` where an unknown value is a
 * normal case.
 */
export function requireAnimeTheme(value: string): AnimeTheme {
  const theme = findAnimeTheme(value)
  if (!theme) throw new TypeError('Unknown anime theme')
  return theme
}

export function findCatalogSeason(value: string): SeasonLabels | null {
  return catalogVocabulary.seasons.find((season) => season.value === value) ?? null
}

export function requireCatalogSeason(value: string): SeasonLabels {
  const season = findCatalogSeason(value)
  if (!season) throw new TypeError('Unknown catalog season')
  return season
}

/**
 * Inserts the value as it is, with no encoding or check against the vocabulary.
 */
export function themePath(theme: string): string {
  return `/themes/${theme}`
}

export function periodPath(year: number, season: string | null): string {
  return season === null ? `/years/${year}` : `/years/${year}/${season}`
}

export function parseCollectionRoute(pathname: string): CollectionRoute | null {
  const themed = pathParameters('/themes/:theme', pathname)
  if (themed) {
    const theme = findAnimeTheme(themed['theme'] ?? '')
    // An unknown theme ends here with null; the year patterns aren't tried.
    return theme && { kind: 'theme', path: themePath(theme.value), theme }
  }
  const seasonal = pathParameters('/years/:year/:season', pathname)
  const year = parseCatalogYear((seasonal ?? pathParameters('/years/:year', pathname))?.['year'])
  // Null both without a season in the path and with an unknown one; `seasonal` tells the two apart
  // below.
  const season = seasonal && findCatalogSeason(seasonal['season'] ?? '')
  // A valid year with an unknown season is no route, rather than the list of the whole year.
  if (year === null || (seasonal && !season)) return null
  return { kind: 'period', path: periodPath(year, season?.value ?? null), year, season }
}
