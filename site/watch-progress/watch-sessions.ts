/*
 * Measures watch time on the server and decides when an episode counts as watched. Opening a
 * session puts it into the user's account, and numbered reports then add the time since the
 * previous one. The account outlives its sessions, so totals and completed episodes carry over to
 * the next session. A newly completed episode also updates the library and earns a reward.
 */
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
  /**
   * Undefined until the first report.
   */
  result: WatchProgressResult | undefined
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

export function watchTotals(world: World, userId: string): WatchAccount {
  const account = watchAccounts(world).get(userId) ?? {
    session: undefined,
    watchedSeconds: 0,
    watchedByDay: new Map(),
    completed: new Set(),
  }
  // Stored at once, because callers change the returned account in place.
  watchAccounts(world).set(userId, account)
  return account
}

export function openWatchSession(world: World, request: WatchSessionStartRequest): WatchSession {
  const id = randomUUID()
  // Counts as playing from the moment it opens, so the first report covers the time since then.
  const session = { ...request, id, sequence: 0, result: undefined, playingSince: world.now() }
  // Replaces an open session; later reports to the old one fail with `WATCH_SESSION_REPLACED`.
  watchTotals(world, request.user_id).session = session
  return { session_id: id, heartbeat_interval_seconds: heartbeatSeconds }
}

/** Adds the time since the last report if the video was playing. */
export function recordWatchProgress(
  world: World,
  userId: string,
  report: WatchProgressReport,
): WatchProgressResult {
  const account = watchTotals(world, userId)
  const { session, completed } = account
  if (session?.id !== report.session_id) throw new ApiError(409, 'WATCH_SESSION_REPLACED')
  // A repeat returns here before time or rewards are added again.
  if (session.result && report.sequence === session.sequence) return session.result
  // Numbers must follow without gaps, starting from 1.
  if (report.sequence !== session.sequence + 1) throw new ApiError(409, 'WATCH_PROGRESS_CONFLICT')

  const { playingSince, anime_id, episode_number } = session
  const now = world.now()
  // Clock time counts, not the position in the video or the playback rate. Fractions are dropped:
  // 15.9 seconds give 15, and the next interval starts from this report.
  const accepted = playingSince === null ? 0 : Math.floor((now - playingSince) / 1000)
  account.watchedSeconds += accepted
  const today = moscowDay(now)
  // The whole interval goes to the day of the report, even if it began before midnight.
  account.watchedByDay.set(today, (account.watchedByDay.get(today) ?? 0) + accepted)
  const episode = `${anime_id}/${episode_number}`
  // Read before the set changes, to tell a new completion from an old one. A completed episode
  // stays completed when the viewer goes back: of 100 seconds, 90 completes it, and a later report
  // at 5 keeps it so.
  const wasCompleted = completed.has(episode)
  const isCompleted =
    wasCompleted || report.current_time_seconds >= completedShare * report.duration_seconds
  const justCompleted = isCompleted && !wasCompleted
  if (justCompleted) {
    completed.add(episode)
    addToLibrary(world, userId, anime_id)
  }
  const result = {
    accepted_seconds: accepted,
    total_watched_seconds: account.watchedSeconds,
    is_completed: isCompleted,
    just_completed: justCompleted,
    experience_reward: justCompleted
      ? rewardEpisode(world, userId, anime_id, episode_number)
      : null,
  }
  // Remembers the number and the result for a repeat. A paused report sets `playingSince` to null,
  // so the next interval counts as 0.
  Object.assign(session, {
    sequence: report.sequence,
    result,
    playingSince: report.is_playing ? now : null,
  })
  return result
}

/** Watching an episode moves an unlisted or planned title to "watching". */
function addToLibrary(world: World, userId: string, animeId: number): void {
  const status = libraryOf(world, userId).get(animeId)?.status
  // Other statuses, such as "watched", stay as they are.
  if (status === undefined || status === 'planned') {
    changeEntry(world, userId, { anilist_id: animeId, status: 'watching' })
  }
}
