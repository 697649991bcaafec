import { randomUUID } from 'node:crypto'
import type {
  WatchProgressReport,
  WatchProgressResult,
  WatchSession,
  WatchSessionStartRequest,
} from '@/shared/contracts/watch-sessions.contract'
import { ApiError } from '../api'
import { changeEntry, libraryOf } from '../library/library'
import { moscowDay } from '../moscow-time'
import { rewardEpisode } from '../progression/progression'
import { stateSlice, type World } from '../state-and-clock'

const heartbeatSeconds = 15
/** The part of an episode after which it counts as watched. */
const completedShare = 0.9

interface OpenSession extends WatchSessionStartRequest {
  id: string
  /** The last report and its response: repeating a report is idempotent. */
  sequence: number
  answer: WatchProgressResult | undefined
  /** Null while paused. */
  playingSince: number | null
}

interface WatchAccount {
  /** Only one player per user is tracked at a time. */
  session: OpenSession | undefined
  watchedSeconds: number
  /** `watchedSeconds` by day. */
  watchedByDay: Map<number, number>
  /** Watched episodes as "title/episode". */
  completed: Set<string>
}

const watchAccounts = stateSlice(() => new Map<string, WatchAccount>())

export function watchTotals(world: World, person: string): WatchAccount {
  const account = watchAccounts(world).get(person) ?? {
    session: undefined,
    watchedSeconds: 0,
    watchedByDay: new Map(),
    completed: new Set(),
  }
  watchAccounts(world).set(person, account)
  return account
}

export function openWatchSession(world: World, request: WatchSessionStartRequest): WatchSession {
  const id = randomUUID()
  const session = { ...request, id, sequence: 0, answer: undefined, playingSince: world.now() }
  watchTotals(world, request.user_id).session = session
  return { session_id: id, heartbeat_interval_seconds: heartbeatSeconds }
}

/** Adds the time since the last report if the video was playing. */
export function recordWatchProgress(
  world: World,
  person: string,
  report: WatchProgressReport,
): WatchProgressResult {
  const account = watchTotals(world, person)
  const { session, completed } = account
  if (session?.id !== report.session_id) throw new ApiError(409, 'WATCH_SESSION_REPLACED')
  if (session.answer && report.sequence === session.sequence) return session.answer
  if (report.sequence !== session.sequence + 1) throw new ApiError(409, 'WATCH_PROGRESS_CONFLICT')

  const { playingSince, anime_id, episode_number } = session
  const now = world.now()
  const accepted = playingSince === null ? 0 : Math.floor((now - playingSince) / 1000)
  account.watchedSeconds += accepted
  const today = moscowDay(now)
  account.watchedByDay.set(today, (account.watchedByDay.get(today) ?? 0) + accepted)
  const episode = `${anime_id}/${episode_number}`
  const wasCompleted = completed.has(episode)
  const isCompleted =
    wasCompleted || report.current_time_seconds >= completedShare * report.duration_seconds
  const justCompleted = isCompleted && !wasCompleted
  if (justCompleted) {
    completed.add(episode)
    keepInLibrary(world, person, anime_id)
  }
  const answer = {
    accepted_seconds: accepted,
    total_watched_seconds: account.watchedSeconds,
    is_completed: isCompleted,
    just_completed: justCompleted,
    experience_reward: justCompleted
      ? rewardEpisode(world, person, anime_id, episode_number)
      : null,
  }
  Object.assign(session, {
    sequence: report.sequence,
    answer,
    playingSince: report.is_playing ? now : null,
  })
  return answer
}

/** Watching an episode moves an unlisted or planned title to "watching". */
function keepInLibrary(world: World, person: string, animeId: number): void {
  const status = libraryOf(world, person).get(animeId)?.status
  if (status === undefined || status === 'planned') {
    changeEntry(world, person, { anilist_id: animeId, status: 'watching' })
  }
}
