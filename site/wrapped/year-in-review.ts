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
interface Sitting {
  day: number
  /** Null for playback since the start, of which only the duration is known. */
  animeId: number | null
  seconds: number
  episodes: number
  /** Whether the title was completed. */
  finished: boolean
}

const dateOf = (day: number) => new Date(day * dayLength)
const monthOf = ({ day }: Sitting) => dateOf(day).getUTCMonth() + 1
/** Monday is 0. */
const weekdayOf = (day: number) => (day + 3) % 7

/** Episodes per evening from Monday to Sunday. */
const habits = [
  [1, 0, 2, 1, 3, 5, 3],
  [0, 1, 1, 2, 2, 6, 4],
  [2, 1, 0, 1, 4, 3, 5],
]

/** Watching starts on the day the title was added to the library. */
function sittingsOf(world: World, person: string): Sitting[] {
  const today = moscowDay(world.now())
  const sittings: Sitting[] = []
  for (const { anilist_id: animeId, status, created_at } of libraryOf(world, person).values()) {
    if (status !== 'watched' && status !== 'watching') continue
    const out = catalog(world).summary(animeId)?.episodes_released ?? 0
    let left = status === 'watched' ? out : Math.ceil(out / 2)
    for (let day = moscowDay(Date.parse(created_at)); left > 0 && day <= today; day += 1) {
      const habit = habits[(animeId + Math.floor(day / 7)) % habits.length]
      const episodes = Math.min(left, habit?.[weekdayOf(day)] ?? 0)
      if (episodes === 0) continue
      left -= episodes
      const finished = left === 0 && status === 'watched'
      sittings.push({ day, animeId, seconds: episodes * episodeSeconds, episodes, finished })
    }
  }
  for (const [day, seconds] of watchTotals(world, person).watchedByDay) {
    sittings.push({ day, animeId: null, seconds, episodes: 0, finished: false })
  }
  return sittings.sort((one, other) => one.day - other.day)
}

function sittingsIn(world: World, person: string, year: number): Sitting[] {
  return sittingsOf(world, person).filter(({ day }) => dateOf(day).getUTCFullYear() === year)
}

const total = (sittings: Sitting[], figure: 'seconds' | 'episodes') =>
  sittings.reduce((sum, sitting) => sum + sitting[figure], 0)

/** Total seconds for each key, largest first. */
function ranked<Key>(sittings: Sitting[], keysOf: (sitting: Sitting) => Key[]): [Key, number][] {
  const sums = new Map<Key, number>()
  for (const sitting of sittings) {
    for (const key of keysOf(sitting)) sums.set(key, (sums.get(key) ?? 0) + sitting.seconds)
  }
  return [...sums].sort(([, one], [, other]) => other - one)
}

function longestRun(days: number[]): number {
  const known = new Set(days)
  const lengthFrom = (day: number): number => (known.has(day) ? 1 + lengthFrom(day + 1) : 0)
  return Math.max(0, ...days.filter((day) => !known.has(day - 1)).map(lengthFrom))
}

/** The percentage of users who watched less. */
function percentileOf(world: World, year: number, seconds: number): number | null {
  if (seconds === 0) return null
  const everybody = [...accounts(world).all.keys()]
  const behind = everybody.filter(
    (person) => total(sittingsIn(world, person, year), 'seconds') < seconds,
  )
  return (100 * behind.length) / everybody.length
}

type Figures = Omit<YearInReviewResponse, 'archetype'>

function archetypeOf(review: Figures): WrappedArchetype {
  const hours = (seconds = 0) => seconds / 3600
  if (hours(review.total_seconds) < 40) return 'CASUAL'
  if (hours(review.busiest_day?.seconds) > 6) return 'MARATHONER'
  if (review.anime_completed > 60) return 'COMPLETIONIST'
  if (review.active_days_count > 220) return 'STEADY'
  return hours(review.top_anime[0]?.watched_seconds) > 12 ? 'DEVOTEE' : 'EXPLORER'
}

export function yearInReviewOf(world: World, person: string, year: number): YearInReviewResponse {
  const titles = catalog(world)
  const sittings = sittingsIn(world, person, year)
  const seconds = total(sittings, 'seconds')
  const days = ranked(sittings, ({ day }) => [day])
  const weekdays = ranked(sittings, ({ day }) => [weekdayOf(day)])
  const titleOf = ({ animeId }: Sitting) => (animeId === null ? [] : [animeId])

  const monthly = Array.from({ length: 12 }, (_, index) => {
    const ofMonth = sittings.filter((sitting) => monthOf(sitting) === index + 1)
    return {
      month: index + 1,
      watched_seconds: total(ofMonth, 'seconds'),
      episodes_completed: total(ofMonth, 'episodes'),
      distinct_anime: new Set(ofMonth.flatMap(titleOf)).size,
    }
  })
  function summary(animeId: number | undefined): YearInReviewAnimeResponse | null {
    if (animeId === undefined) return null
    const ofTitle = sittings.filter((sitting) => sitting.animeId === animeId)
    const { title = null, image = null } = titles.summary(animeId) ?? {}
    return {
      anime_id: animeId,
      title,
      image_url: image,
      watched_seconds: total(ofTitle, 'seconds'),
      episodes_completed: total(ofTitle, 'episodes'),
    }
  }
  const top = (namesOf: (animeId: number) => string[]): YearInReviewBucketResponse[] =>
    ranked(sittings, (sitting) => titleOf(sitting).flatMap(namesOf))
      .slice(0, 5)
      .map(([name, watched_seconds]) => ({ name, watched_seconds }))

  const [busiest] = days
  const figures: Figures = {
    year,
    total_seconds: seconds,
    episodes_completed: total(sittings, 'episodes'),
    anime_completed: sittings.filter(({ finished }) => finished).length,
    monthly: monthly as unknown as Figures['monthly'],
    top_anime: ranked(sittings, titleOf)
      .slice(0, 10)
      .flatMap(([animeId]) => summary(animeId) ?? []),
    top_genres: top((animeId) =>
      (titles.summary(animeId)?.genres ?? []).map((genre) => genreLabel(genre) ?? genre),
    ),
    top_studios: top((animeId) => titles.detail(animeId).studios),
    first_anime: summary(sittings.flatMap(titleOf)[0]),
    last_anime: summary(sittings.flatMap(titleOf).at(-1)),
    busiest_day: busiest
      ? { day: dateOf(busiest[0]).toISOString().slice(0, 10), seconds: busiest[1] }
      : null,
    busiest_month: ranked(sittings, (sitting) => [monthOf(sitting)])[0]?.[0] ?? null,
    longest_streak_days: longestRun(days.map(([day]) => day)),
    weekday_distribution: [0, 1, 2, 3, 4, 5, 6].map((day) => new Map(weekdays).get(day) ?? 0),
    favorite_weekday: weekdays[0]?.[0] ?? null,
    active_days_count: days.length,
    avg_seconds_per_active_day: days.length > 0 ? Math.round(seconds / days.length) : 0,
    viewer_percentile: percentileOf(world, year, seconds),
  }
  return { ...figures, archetype: archetypeOf(figures) }
}
