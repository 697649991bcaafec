import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { NextEpisodeResponse } from '@/shared/contracts/anime-detail.contract'
import type { AnimeSeason } from '@/shared/contracts/catalog.contract'
import type { Run } from '../titles/title'

export interface Release extends Pick<AnimeResponse, 'status' | 'episodes_released' | 'year'> {
  /** Null if only the year is known. */
  season: AnimeSeason | null
  /** Time of the first episode in milliseconds, null if unannounced. */
  startsAt: number | null
  /** Episodes with a known release time: those of airing and upcoming titles. */
  schedule: NextEpisodeResponse[]
}

const hour = 3_600_000
const day = 24 * hour
const week = 7 * day
const seasons: AnimeSeason[] = ['WINTER', 'SPRING', 'SUMMER', 'FALL']
const hours = [9, 15, 12, 17, 14, 18, 11, 16]

/** Number of weekly episodes if unannounced. */
const halfYear = 26

/** Older titles have no known season. */
const firstYearWithSeasons = 1990

/** The seeded years are those of 2026: they move along so that the newest titles are always new. */
function yearsSince2026(now: number): number {
  return new Date(now - 26 * week).getUTCFullYear() - 2026
}

/** The release state of a title at a given time. `slot` spreads titles over the week. */
export function releaseOf(run: Run, slot: number, now: number): Release {
  const slotInWeek = (slot % 7) * day + (hours[slot % hours.length] ?? 0) * hour
  if ('airing' in run) {
    const latest = now - ((now - slotInWeek) % week)
    const startsAt = latest - (run.airing - 1) * week
    return {
      status: 'RELEASING',
      episodes_released: run.airing,
      ...periodOf(startsAt),
      startsAt,
      schedule: weeklySchedule(startsAt, run.episodes ?? run.airing + halfYear),
    }
  }
  if ('startsIn' in run) {
    const today = now - (now % day)
    const startsAt = today + run.startsIn * day + (slotInWeek % day)
    return {
      status: 'NOT_YET_RELEASED',
      episodes_released: 0,
      ...periodOf(startsAt),
      startsAt,
      schedule: weeklySchedule(startsAt, run.episodes ?? halfYear),
    }
  }
  if ('announced' in run) {
    return {
      status: 'NOT_YET_RELEASED',
      episodes_released: 0,
      year: null,
      season: null,
      startsAt: null,
      schedule: [],
    }
  }
  const year = run.year + yearsSince2026(now)
  return {
    status: run.stopped ?? 'FINISHED',
    episodes_released: run.out ?? run.episodes,
    year,
    season: run.year < firstYearWithSeasons ? null : run.season,
    startsAt: Date.UTC(year, seasons.indexOf(run.season) * 3, 1 + (slot % 28)),
    schedule: [],
  }
}

function periodOf(startsAt: number): { year: number; season: AnimeSeason | null } {
  const date = new Date(startsAt)
  return {
    year: date.getUTCFullYear(),
    season: seasons[Math.floor(date.getUTCMonth() / 3)] ?? null,
  }
}

function weeklySchedule(startsAt: number, episodes: number): NextEpisodeResponse[] {
  return Array.from({ length: episodes }, (_, index) => ({
    episode_number: index + 1,
    released_at: new Date(startsAt + index * week).toISOString(),
  }))
}
