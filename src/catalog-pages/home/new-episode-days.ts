/*
 * Turns a flat list of episodes into one sorted list and a map of the same episodes by local date.
 * Sorting comes first, so each day's list inherits the format order without a sort of its own.
 */
import type { AnimeFormat } from '@/shared/contracts/anime.contract'
import type { NewEpisodeResponse } from '@/shared/contracts/new-episodes.contract'
import { dateKeyInTimeZone } from '@/shared/schedule/episode-dates'

/** TV series first, then web series and shorts, then everything else. */
const formatOrder: (AnimeFormat | null)[] = ['TV', 'ONA', 'TV_SHORT']

export function newEpisodeFormatRank(format: AnimeFormat | null): number {
  // An unlisted format, null included, gives -1, which would sort it first. It becomes 3 instead,
  // after TV at 0, ONA at 1 and TV_SHORT at 2.
  const rank = formatOrder.indexOf(format)
  return rank === -1 ? formatOrder.length : rank
}

interface NewEpisodeDays {
  all: NewEpisodeResponse[]
  /** By release date in the time zone. */
  byDate: Map<string, NewEpisodeResponse[]>
}

export function groupNewEpisodesByDay(
  items: readonly NewEpisodeResponse[],
  timeZone: string | undefined,
): NewEpisodeDays {
  // toSorted makes a new array, so the caller's list keeps its order.
  const all = items.toSorted(
    (one, other) => newEpisodeFormatRank(one.format) - newEpisodeFormatRank(other.format),
  )
  const dateKeyOf = dateKeyInTimeZone(timeZone)
  const byDate = new Map<string, NewEpisodeResponse[]>()
  for (const item of all) {
    const day = dateKeyOf(new Date(item.released_at))
    byDate.set(day, [...(byDate.get(day) ?? []), item])
  }
  return { all, byDate }
}
