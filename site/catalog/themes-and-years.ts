/*
 * Counts titles by theme and by year, and selects the titles that a theme or year path names.
 * Counts and paths use the same vocabulary, so the season value in a count also works as the last
 * part of a path.
 */
import type {
  AnimeThemeCountResponse,
  CatalogYearResponse,
} from '@/shared/contracts/collections.contract'
import { catalogVocabulary } from '@/shared/contracts/tables/catalog'
import type { SeededTitle } from '../seed/catalog/catalog'

/** Themes with the number of their titles, largest first. */
export function themeCounts(titles: readonly SeededTitle[]): AnimeThemeCountResponse[] {
  return catalogVocabulary.themes
    .map(({ value }) => ({
      theme: value,
      count: titles.filter(({ themes }) => themes.includes(value)).length,
    }))
    .filter(({ count }) => count > 0)
    .sort((one, other) => other.count - one.count)
}

/** Years and their seasons with the number of titles, latest first. */
export function yearCounts(titles: readonly SeededTitle[]): CatalogYearResponse[] {
  // The empty array vanishes in flatMap, so titles without a year add no entry.
  const years = new Set(titles.flatMap(({ summary }) => summary.year ?? []))
  return [...years]
    .sort((one, other) => other - one)
    .map((year) => {
      const ofYear = titles.filter(({ summary }) => summary.year === year)
      const seasons = catalogVocabulary.seasons
        .map(({ value, season }) => ({
          season: value,
          count: ofYear.filter((title) => title.season === season).length,
        }))
        .filter(({ count }) => count > 0)
      // The count of a year includes titles without a season, so it can exceed the sum of its
      // seasons.
      return { year, count: ofYear.length, seasons }
    })
}

/** Titles of "/themes/{theme}", "/years/{year}" or "/years/{year}/{season}". */
export function titlesByThemeOrYear(
  titles: readonly SeededTitle[],
  path: string,
): readonly SeededTitle[] {
  // The leading slash makes the first part empty. "/years/2020" gives the kind "years", the name
  // "2020" and no season name.
  const [, kind, name = '', seasonName] = path.split('/')
  if (kind === 'themes') return titles.filter(({ themes }) => themes.some((one) => one === name))
  const season = catalogVocabulary.seasons.find(({ value }) => value === seasonName)
  // An unknown season has to stop here, because below a missing season means the whole year.
  if (seasonName && !season) return []
  // A name that isn't a number becomes NaN, which equals no year, so nothing matches.
  return titles.filter(
    (title) => title.summary.year === Number(name) && (!season || title.season === season.season),
  )
}
