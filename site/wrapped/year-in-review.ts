/*
 * Computes a user's statistics for one year. `viewingHistory` derives daily records from the
 * library and adds recorded playback, `viewingHistoryIn` keeps one year of them, and
 * `yearInReviewOf` sums and ranks these before `archetypeOf` labels the result. Nothing is stored:
 * each call builds the history anew, and the percentile builds it for each account as well.
 */
import type {
  WrappedArchetype,
  YearInReviewAnimeResponse,
  YearInReviewBucketResponse,
  YearInReviewResponse,
} from '@/shared/contracts/year-in-review.contract'
import { genreLabel } from '@/shared/ui/anime/genres'
import { catalog } from '../catalog/catalog'
import { libraryOf } from '../library/library'
import { dayLength, moscowDay } from '../moscow-time'
import { accounts } from '../people/accounts'
import type { World } from '../state-and-clock'
import { watchTotals } from '../watch-progress/watch-sessions'
import { episodeSeconds } from '../watch-progress/watch-stats'

/** What a user watched of one title on one day. */
interface ViewingRecord {
  /**
   * Days since the Unix epoch, as `dateOf` turns them back into a date.
   */
  day: number
  /** Null for playback since the start, of which only the duration is known. */
  animeId: number | null
  seconds: number
  episodes: number
  /** Whether the title was completed. */
  finished: boolean
}

/**
 * The result is midnight UTC of that day, so it has to be read with UTC getters.
 */
const dateOf = (day: number) => new Date(day * dayLength)
const monthOf = ({ day }: ViewingRecord) => dateOf(day).getUTCMonth() + 1
/** Monday is 0. */
const weekdayOf = (day: number) => (day + 3) % 7

/** Episodes per evening from Monday to Sunday. */
const weeklyPatterns = [
  [1, 0, 2, 1, 3, 5, 3],
  [0, 1, 1, 2, 2, 6, 4],
  [2, 1, 0, 1, 4, 3, 5],
]

/** Watching starts on the day the title was added to the library. */
function viewingHistory(world: World, userId: string): ViewingRecord[] {
  const today = moscowDay(world.now())
  const records: ViewingRecord[] = []
  for (const { anilist_id: animeId, status, created_at } of libraryOf(world, userId).values()) {
    if (status !== 'watched' && status !== 'watching') continue
    const releasedEpisodes = catalog(world).summary(animeId)?.episodes_released ?? 0
    // A title still being watched counts as half seen, rounded up: 7 of 13 episodes.
    let remaining = status === 'watched' ? releasedEpisodes : Math.ceil(releasedEpisodes / 2)
    // Ends when the episodes run out or today is reached, so a recently added title can remain
    // incomplete.
    for (let day = moscowDay(Date.parse(created_at)); remaining > 0 && day <= today; day += 1) {
      // The pattern shifts by one each week and differs between neighbouring ids. For title 101 on
      // day 20000, (101 + 2857) % 3 = 0 selects the first row, and weekday 4, a Friday, gives 3
      // episodes.
      const pattern = weeklyPatterns[(animeId + Math.floor(day / 7)) % weeklyPatterns.length]
      const episodes = Math.min(remaining, pattern?.[weekdayOf(day)] ?? 0)
      if (episodes === 0) continue
      remaining -= episodes
      // Set on the record that takes the last episode, so a completed title is counted once.
      const finished = remaining === 0 && status === 'watched'
      records.push({ day, animeId, seconds: episodes * episodeSeconds, episodes, finished })
    }
  }
  for (const [day, seconds] of watchTotals(world, userId).watchedByDay) {
    // These records add time and active days, but no episodes or titles.
    records.push({ day, animeId: null, seconds, episodes: 0, finished: false })
  }
  // Records were added title by title. The first and last title of the year are later read from
  // this order.
  return records.sort((one, other) => one.day - other.day)
}

function viewingHistoryIn(world: World, userId: string, year: number): ViewingRecord[] {
  // Filtered after the whole history is built, because the episodes left in January depend on what
  // was watched in December.
  return viewingHistory(world, userId).filter(({ day }) => dateOf(day).getUTCFullYear() === year)
}

const total = (records: ViewingRecord[], field: 'seconds' | 'episodes') =>
  records.reduce((sum, record) => sum + record[field], 0)

/** Total seconds for each key, largest first. */
function rankByTime<Key>(
  records: ViewingRecord[],
  keysOf: (record: ViewingRecord) => Key[],
): [Key, number][] {
  const sums = new Map<Key, number>()
  for (const record of records) {
    // Each key receives the full time, so a title with three genres adds its seconds to all three,
    // and the sums can exceed the total.
    for (const key of keysOf(record)) sums.set(key, (sums.get(key) ?? 0) + record.seconds)
  }
  // The sort is stable, so equal keys keep the order in which they first appeared.
  return [...sums].sort(([, one], [, other]) => other - one)
}

function longestStreak(days: number[]): number {
  const known = new Set(days)
  const lengthFrom = (day: number): number => (known.has(day) ? 1 + lengthFrom(day + 1) : 0)
  // Counting starts just at days without a predecessor, so each run is measured once. Days 3, 4, 5
  // and 9 give runs of 3 and 1, hence 3. The leading 0 covers an empty list.
  return Math.max(0, ...days.filter((day) => !known.has(day - 1)).map(lengthFrom))
}

/** The percentage of users who watched less. */
function percentileOf(world: World, year: number, seconds: number): number | null {
  if (seconds === 0) return null
  const userIds = [...accounts(world).all.keys()]
  const lower = userIds.filter(
    (person) => total(viewingHistoryIn(world, person, year), 'seconds') < seconds,
  )
  // All accounts are in the divisor, the viewer's included: being ahead of the three others out of
  // four gives 75, not 100. Equal times do not count as less.
  return (100 * lower.length) / userIds.length
}

type Statistics = Omit<YearInReviewResponse, 'archetype'>

function archetypeOf(review: Statistics): WrappedArchetype {
  // The default covers a missing busiest day or top title.
  const hours = (seconds = 0) => seconds / 3600
  // The order decides, as the first match wins: 100 hours with one day of 7 make a MARATHONER,
  // even with 70 completed titles.
  if (hours(review.total_seconds) < 40) return 'CASUAL'
  if (hours(review.busiest_day?.seconds) > 6) return 'MARATHONER'
  if (review.anime_completed > 60) return 'COMPLETIONIST'
  if (review.active_days_count > 220) return 'STEADY'
  return hours(review.top_anime[0]?.watched_seconds) > 12 ? 'DEVOTEE' : 'EXPLORER'
}

export function yearInReviewOf(world: World, userId: string, year: number): YearInReviewResponse {
  const titles = catalog(world)
  const records = viewingHistoryIn(world, userId, year)
  const seconds = total(records, 'seconds')
  // One entry per active day, longest first. It yields the busiest day, the streak and the number
  // of active days.
  const days = rankByTime(records, ({ day }) => [day])
  const weekdays = rankByTime(records, ({ day }) => [weekdayOf(day)])
  // Returns a list so that `flatMap` and `rankByTime` pass over playback without a title.
  const titleOf = ({ animeId }: ViewingRecord) => (animeId === null ? [] : [animeId])

  // Covers twelve months, with zeros for those without records.
  const monthly = Array.from({ length: 12 }, (_, index) => {
    const monthRecords = records.filter((record) => monthOf(record) === index + 1)
    return {
      month: index + 1,
      watched_seconds: total(monthRecords, 'seconds'),
      episodes_completed: total(monthRecords, 'episodes'),
      distinct_anime: new Set(monthRecords.flatMap(titleOf)).size,
    }
  })
  function summary(animeId: number | undefined): YearInReviewAnimeResponse | null {
    if (animeId === undefined) return null
    const titleRecords = records.filter((record) => record.animeId === animeId)
    // A title the catalogue has no summary for keeps its totals and gets a null name and image.
    const { title = null, image = null } = titles.summary(animeId) ?? {}
    return {
      anime_id: animeId,
      title,
      image_url: image,
      watched_seconds: total(titleRecords, 'seconds'),
      episodes_completed: total(titleRecords, 'episodes'),
    }
  }
  const top = (namesOf: (animeId: number) => string[]): YearInReviewBucketResponse[] =>
    rankByTime(records, (record) => titleOf(record).flatMap(namesOf))
      .slice(0, 5)
      .map(([name, watched_seconds]) => ({ name, watched_seconds }))

  // Undefined if nothing was watched that year, which makes `busiest_day` null.
  const [busiest] = days
  const statistics: Statistics = {
    year,
    total_seconds: seconds,
    episodes_completed: total(records, 'episodes'),
    anime_completed: records.filter(({ finished }) => finished).length,
    monthly: monthly as unknown as Statistics['monthly'],
    top_anime: rankByTime(records, titleOf)
      .slice(0, 10)
      .flatMap(([animeId]) => summary(animeId) ?? []),
    top_genres: top((animeId) =>
      (titles.summary(animeId)?.genres ?? []).map((genre) => genreLabel(genre) ?? genre),
    ),
    top_studios: top((animeId) => titles.detail(animeId).studios),
    first_anime: summary(records.flatMap(titleOf)[0]),
    last_anime: summary(records.flatMap(titleOf).at(-1)),
    busiest_day: busiest
      ? { day: dateOf(busiest[0]).toISOString().slice(0, 10), seconds: busiest[1] }
      : null,
    busiest_month: rankByTime(records, (record) => [monthOf(record)])[0]?.[0] ?? null,
    longest_streak_days: longestStreak(days.map(([day]) => day)),
    weekday_distribution: [0, 1, 2, 3, 4, 5, 6].map((day) => new Map(weekdays).get(day) ?? 0),
    favorite_weekday: weekdays[0]?.[0] ?? null,
    active_days_count: days.length,
    avg_seconds_per_active_day: days.length > 0 ? Math.round(seconds / days.length) : 0,
    viewer_percentile: percentileOf(world, year, seconds),
  }
  return { ...statistics, archetype: archetypeOf(statistics) }
}
