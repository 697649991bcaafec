import type { SeededTitle } from '../seed/catalog/catalog'
import type { World } from '../state-and-clock'
import { catalog } from './catalog'
import { searchTitles } from './search'

interface TitleListQuery {
  /** The last id of the previous page; 0 for the first page. */
  after_id: number
  limit: number
  q: string
}

/** The administrators' list of titles: hidden ones included, ordered by id. */
export function adminTitlePage(
  world: World,
  { after_id, limit, q }: TitleListQuery,
  matches: (title: SeededTitle) => boolean,
): { titles: SeededTitle[]; next: number | null } {
  const all = catalog(world).withHidden()
  const rest = (q === '' ? all : searchTitles(all, q))
    .filter((title) => title.summary.id > after_id && matches(title))
    .sort((one, other) => one.summary.id - other.summary.id)
  const titles = rest.slice(0, limit)
  return { titles, next: rest.length > limit ? (titles.at(-1)?.summary.id ?? null) : null }
}
