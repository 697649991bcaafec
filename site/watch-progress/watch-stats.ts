/*
 * Builds a user's watch statistics from the library and from the time recorded in watch sessions.
 * `lastMonth` generates a repeatable 30-day history and adds the recorded seconds to it. The
 * weekly sum is cut from that history, while the overall total comes from finished titles plus
 * recorded time.
 */
import type { WatchStats } from '@/shared/contracts/watch-stats.contract'
import { catalog } from '../catalog/catalog'
import { libraryOf } from '../library/library'
import { dayLength, moscowDay } from '../moscow-time'
import { progressOf } from '../progression/progression'
import type { World } from '../state-and-clock'
import { watchTotals } from './watch-sessions'

export const episodeSeconds = 1420
const weekDays = 7
/** Number of episodes per evening. */
const episodesPerDay = [1, 0, 2, 3, 1, 0, 5, 2, 1, 4, 0, 1, 7]

function lastMonth(world: World, userId: string): WatchStats['daily_history'] {
  const { watchedByDay } = watchTotals(world, userId)
  const today = moscowDay(world.now())
  // The last two hex digits of the id shift the pattern, so users differ but a user's history
  // stays the same between calls.
  const offset = Number.parseInt(userId.slice(-2), 16)
  const hasHistory = libraryOf(world, userId).size > 0
  // Runs from the oldest day to today, which is index 29.
  return Array.from({ length: 30 }, (_, index) => {
    const day = today - 29 + index
    // Day 20000 with offset 255 gives 100255 % 13 = 12, so 7 episodes. An id that does not end in
    // hex digits falls back to 0.
    const episodes = hasHistory
      ? (episodesPerDay[(day * 5 + offset) % episodesPerDay.length] ?? 0)
      : 0
    // Shortens days by 0 to 30%: two episodes on a day with remainder 1 make 2 * 1420 * 0.9 = 2556
    // seconds.
    const seconds = Math.round(episodes * episodeSeconds * (1 - (day % 4) / 10))
    return {
      day: new Date(day * dayLength).toISOString().slice(0, 10),
      seconds: seconds + (watchedByDay.get(day) ?? 0),
    }
  })
}

export function watchStatsOf(world: World, userId: string): WatchStats {
  const { watchedSeconds, completed } = watchTotals(world, userId)
  const finished = [...libraryOf(world, userId).values()].flatMap(({ anilist_id, status }) => {
    const anime = catalog(world).summary(anilist_id)
    // Titles that the catalog does not return are left out of both counts.
    return anime && status === 'watched' ? [anime] : []
  })
  const episodes = finished.reduce((sum, anime) => sum + (anime.episodes_released ?? 0), 0)
  const month = lastMonth(world, userId)
  // The last seven entries include today.
  const week = month.slice(-weekDays).reduce((sum, { seconds }) => sum + seconds, 0)
  return {
    total_seconds: episodes * episodeSeconds + watchedSeconds,
    weekly_seconds: week,
    weekly_window_days: weekDays,
    episodes_watched: episodes + completed.size,
    anime_completed: finished.length,
    progression: progressOf(world, userId).current(),
    daily_history: month,
  }
}
