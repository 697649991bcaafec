import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { CatalogBrowseQuery, CatalogFilters } from '@/shared/contracts/catalog.contract'
import type { NewEpisodeResponse } from '@/shared/contracts/new-episodes.contract'
import { catalogFilterOptions } from '@/shared/contracts/tables/catalog'
import type { SeededTitle } from '../seed/catalog/catalog'

export type TitleOrder = (one: SeededTitle, other: SeededTitle) => number

const year = 365 * 86_400_000

export const byPopularity: TitleOrder = (one, other) => other.popularity - one.popularity

/** Popular titles first, the newer the better. */
export function byTrending(now: number): TitleOrder {
  const trendScore = ({ popularity, startsAt }: SeededTitle) => {
    if (startsAt === null) return popularity / 8
    return popularity / (1 + Math.abs(now - startsAt) / year)
  }
  return (one, other) => trendScore(other) - trendScore(one)
}

export const byRating: TitleOrder = (one, other) =>
  (other.summary.rating ?? 0) - (one.summary.rating ?? 0) || byPopularity(one, other)

/** Latest releases first, then upcoming titles, the nearest first. */
export function byNewest(now: number): TitleOrder {
  const distance = ({ startsAt }: SeededTitle) => {
    if (startsAt === null) return Infinity
    return startsAt <= now ? now - startsAt : 1000 * year + startsAt - now
  }
  return (one, other) => {
    const [mine, theirs] = [distance(one), distance(other)]
    return mine === theirs ? byPopularity(one, other) : mine - theirs
  }
}

/** The year that filters go by. Old titles without a known season have none. */
export function seasonYearOf({ summary, season }: SeededTitle): number | null {
  return season && summary.year
}

/** A title matches if it has all of the genres, and one of the values of every other filter. */
function matchesFilters(title: SeededTitle, filters: CatalogFilters): boolean {
  const { summary, season } = title
  const matchesAny = <Value>(values: readonly Value[] | null | undefined, value: Value | null) =>
    !values || (value !== null && values.includes(value))
  return (
    (filters.genres ?? []).every((genre) => summary.genres.includes(genre)) &&
    matchesAny(filters.format, summary.format) &&
    matchesAny(filters.status, summary.status) &&
    matchesAny(filters.season, season) &&
    matchesAny(filters.season_year, seasonYearOf(title))
  )
}

export function pageOf<Item>(
  items: readonly Item[],
  { page = 1, per_page = catalogFilterOptions.defaultPageSize }: CatalogBrowseQuery,
): Item[] {
  return items.slice((page - 1) * per_page, page * per_page)
}

/** One page of the titles that match the query, in the given order. */
export function browse(
  titles: readonly SeededTitle[],
  order: TitleOrder,
  query: CatalogBrowseQuery,
): AnimeResponse[] {
  const found = titles.filter((title) => matchesFilters(title, query)).sort(order)
  return pageOf(found, query).map(({ summary }) => summary)
}

/** Parses the query of a catalog list. Filters repeat their name for each value. */
export function readBrowseQuery(parameters: URLSearchParams): object {
  const numeric = ['page', 'per_page', 'season_year']
  const entries = [...new Set(parameters.keys())].map((name) => {
    const values = parameters.getAll(name)
    const read = numeric.includes(name) ? values.map(Number) : values
    return [name, name === 'page' || name === 'per_page' ? read[0] : read]
  })
  return Object.fromEntries(entries)
}

/** Episodes released within a period, in chronological order. */
export function episodesBetween(
  titles: readonly SeededTitle[],
  startAt: number,
  endAt: number,
): NewEpisodeResponse[] {
  return [...titles]
    .sort(byPopularity)
    .flatMap(({ summary, schedule }) => schedule.map((episode) => ({ ...summary, ...episode })))
    .filter(({ released_at }) => {
      const releasedAt = Date.parse(released_at)
      return releasedAt >= startAt && releasedAt < endAt
    })
    .sort((one, other) => Date.parse(one.released_at) - Date.parse(other.released_at))
}
