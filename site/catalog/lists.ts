/*
 * Turns the path of a list into a page of title summaries. Three fixed paths order the whole
 * catalog in their own way, while genre, theme and year paths first narrow the titles and then
 * sort them by popularity. The query's filters and paging come last, in browse.
 */
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { CatalogBrowseQuery } from '@/shared/contracts/catalog.contract'
import { catalogFilterOptions } from '@/shared/contracts/tables/catalog'
import type { SeededTitle } from '../seed/catalog/catalog'
import type { World } from '../state-and-clock'
import { catalog } from './catalog'
import {
  browse,
  byNewest,
  byPopularity,
  byRating,
  byTrending,
  type TitleOrder,
} from './filter-and-sort'
import { titlesByThemeOrYear } from './themes-and-years'

/** Paths of the paginated lists. The client's pages have the same ones. */
export const listPaths = [
  '/trending',
  '/top',
  '/new',
  '/genre/:genre',
  '/themes/:theme',
  '/years/:year',
  '/years/:year/:season',
]

/** One page of the list at a path, or null if there is no such list. */
export function listPage(
  world: World,
  path: string,
  query: CatalogBrowseQuery,
): AnimeResponse[] | null {
  const titles = catalog(world).all()
  // Built anew on each call, since two of the orders depend on the current time of the world.
  const orders: Record<string, TitleOrder> = {
    '/trending': byTrending(world.now()),
    '/top': byRating,
    '/new': byNewest(world.now()),
  }
  const order = orders[path]
  if (order) return browse(titles, order, query)
  const matching = path.startsWith('/genre/')
    ? titlesOfGenre(titles, decodeURIComponent(path.slice('/genre/'.length)))
    : titlesByThemeOrYear(titles, path)
  // Null is decided before the query's filters apply. If they leave nothing of an existing list,
  // the result is an empty page.
  return matching.length > 0 ? browse(matching, byPopularity, query) : null
}

/**
 * A genre outside the filter options gives no titles, which listPage turns into null.
 */
function titlesOfGenre(titles: readonly SeededTitle[], genre: string): SeededTitle[] {
  const isKnown = catalogFilterOptions.genres.some(({ value }) => value === genre)
  return isKnown ? titles.filter(({ summary }) => summary.genres.some((one) => one === genre)) : []
}
