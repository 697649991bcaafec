import { AppError, isUnauthorizedError } from '@/shared/api/errors/api-errors'
import type {
  WatchProgressEvent,
  WatchProgressReport,
  WatchProgressResult,
  WatchSessionStartRequest,
} from '@/shared/contracts/watch-sessions.contract'
import { clampTimerDelay } from '@/shared/utils/timer-delay'
import { isPermanentFailure, retryUnauthorized } from '../request-failures'
import { WatchProgressContractError } from './contract-error'
import type { WatchSample } from './watch-sample'
import { reportWatchProgress, startWatchSession } from './watch-sessions-api'

type WatchIdentity = Pick<
  WatchSessionStartRequest,
  'user_id' | 'anime_id' | 'provider' | 'source_id' | 'episode_number'
>

interface WatchProgressQueueOptions {
  identity: WatchIdentity
  read: () => WatchSample | null
  onProgress: (result: WatchProgressResult) => void
  /** After a fatal error nothing is sent until the viewer resumes tracking. */
  onError: (error: unknown, fatal: boolean) => void
}

const isHeartbeat = ({ event }: WatchSample) => event === 'heartbeat'
const isSeek = ({ event }: WatchSample) => event === 'seek' || event === 'resync'

/**
 * Reports how an episode is watched: every change immediately, and heartbeats at the server's interval. The first
 * sample that plays opens the session. A failed report is retried until it succeeds; the changes meanwhile are
 * replaced by one "resync" with the current state.
 */
export function createWatchProgressQueue(options: WatchProgressQueueOptions) {
  const { identity, read, onProgress, onError } = options
  const opening = new AbortController()
  let sessionId: string | null = null
  let acknowledged = 0
  let waiting: WatchSample[] = []
  let inFlight: WatchProgressReport | null = null
  let lastSample: WatchSample | null = null
  /** The last state in the queue; null before the first one. */
  let reportedPlaying: boolean | null = null
  /** Whether the last accepted report was a pause. */
  let wasPaused = true
  let busy = false
  let disposed = false
  let stopped = false
  let reported = false
  /** A report has failed, so the server doesn't know the current state. */
  let needsResync = false
  let timer: ReturnType<typeof setTimeout> | undefined
  let interval = 0
  let dueAt = 0

  function capture(): WatchSample | null {
    if (disposed || stopped) return null
    try {
      const sample = read()
      lastSample = sample ?? lastSample
      return sample
    } catch (error) {
      failPermanently(error)
      return null
    }
  }

  /** `playing` overrides the video's own state. */
  function send(event: WatchProgressEvent, playing?: boolean): void {
    const previous = lastSample
    const sample = capture()
    const idle = !inFlight && waiting.length === 0
    if (!sample || (event === 'heartbeat' && !sample.is_playing && idle)) {
      dueAt = Math.max(dueAt, performance.now() + interval)
      schedule()
      return
    }
    const isPlaying = playing ?? sample.is_playing
    if (event === 'play' && (!isPlaying || reportedPlaying === true)) return
    if (event === 'pause' && reportedPlaying === false) return
    // Watch time before a seek counts up to its start.
    if (event === 'seek' && playing === false && previous?.is_playing) {
      enqueue({ ...previous, event: 'pause', is_playing: false })
    }
    reportedPlaying = isPlaying
    enqueue({ ...sample, event, is_playing: isPlaying })
  }

  function enqueue(sample: WatchSample): void {
    const hasStarted = sessionId !== null || busy || waiting.length > 0
    // Nothing is reported before playback starts.
    if (stopped || (!hasStarted && !sample.is_playing)) return
    if (!needsResync) merge(sample)
    void pump()
  }

  function merge(sample: WatchSample): void {
    const last = waiting.at(-1)
    if (last && isSeek(last) && isSeek(sample)) {
      waiting[waiting.length - 1] = { ...sample, event: 'resync' }
    } else if (
      last &&
      isHeartbeat(last) &&
      isHeartbeat(sample) &&
      last.is_playing === sample.is_playing &&
      last.playback_rate === sample.playback_rate
    ) {
      waiting[waiting.length - 1] = sample
    } else {
      waiting.push(sample)
    }
  }

  async function pump(): Promise<void> {
    if (busy || stopped) return
    const mayWait = needsResync || waiting.every(isHeartbeat)
    if (sessionId && mayWait && performance.now() < dueAt) {
      schedule()
      return
    }
    busy = true
    try {
      if (sessionId) await sendNext(sessionId)
      else await openSession()
    } catch (error) {
      handleFailure(error)
    } finally {
      busy = false
      schedule()
    }
  }

  async function openSession(): Promise<void> {
    const sample = waiting.shift()
    if (!sample) return
    const { current_time_seconds, duration_seconds, playback_rate } = sample
    const start = { ...identity, current_time_seconds, duration_seconds, playback_rate }
    const session = await retryUnauthorized(() =>
      startWatchSession(start, { signal: opening.signal }),
    )
    sessionId = session.session_id
    wasPaused = false
    interval = session.heartbeat_interval_seconds * 1000
    dueAt = performance.now() + interval
  }

  async function sendNext(session: string): Promise<void> {
    const sample = inFlight ? undefined : waiting.shift()
    if (sample) inFlight = { ...sample, session_id: session, sequence: acknowledged + 1 }
    if (!inFlight) return
    const report = inFlight
    dueAt = performance.now() + interval
    const result = await retryUnauthorized(() => reportWatchProgress(report))
    acknowledged = report.sequence
    wasPaused = !report.is_playing
    inFlight = null
    reported = false
    if (needsResync) enqueueResync()
    if (!disposed) onProgress(result)
  }

  function enqueueResync(): void {
    needsResync = false
    const sample = disposed ? lastSample : capture()
    if (!sample) return
    reportedPlaying = !disposed && sample.is_playing
    waiting = [{ ...sample, event: 'resync', is_playing: reportedPlaying }]
  }

  function handleFailure(error: unknown): void {
    const isReplaced = error instanceof AppError && error.code === 'WATCH_SESSION_REPLACED'
    if (disposed && (opening.signal.aborted || isReplaced || isUnauthorizedError(error))) {
      stop()
      return
    }
    if (isReplaced && sessionId) {
      handleReplacedSession(error)
      return
    }
    if (!sessionId || error instanceof WatchProgressContractError || isPermanentFailure(error)) {
      failPermanently(error)
      return
    }
    needsResync = true
    waiting = []
    if (error instanceof AppError && error.status === 429 && error.retryAfterSeconds !== null) {
      dueAt = Math.max(dueAt, performance.now() + error.retryAfterSeconds * 1000)
      return
    }
    if (!reported && !disposed) onError(error, false)
    reported = true
  }

  /** Another player has opened a session. This one continues when the viewer plays on here. */
  function handleReplacedSession(error: AppError): void {
    const wasStopped = wasPaused || inFlight?.is_playing === false
    sessionId = null
    acknowledged = 0
    waiting = []
    inFlight = null
    needsResync = false
    if (!wasStopped) {
      onError(error, true)
      return
    }
    // The viewer may have resumed already.
    reportedPlaying = null
    send('play')
  }

  function failPermanently(error: unknown): void {
    stop()
    if (!disposed) onError(error, true)
  }

  function stop(): void {
    stopped = true
    clearTimeout(timer)
    waiting = []
    inFlight = null
  }

  function schedule(): void {
    clearTimeout(timer)
    const isIdle = !inFlight && waiting.length === 0
    if (stopped || (isIdle && (disposed || !sessionId))) return
    const urgent = !needsResync && !waiting.every(isHeartbeat)
    const delay = Math.max(0, dueAt - performance.now())
    timer = setTimeout(wake, urgent ? 0 : clampTimerDelay(delay))
  }

  function wake(): void {
    if (disposed || inFlight || waiting.length > 0) void pump()
    else send('heartbeat')
  }

  /** Skips the wait for the next heartbeat, unless the server is failing. */
  function sendImmediately(): void {
    if (!needsResync) dueAt = performance.now()
  }

  return {
    send,
    /** Keeps a sample for the last report, when the video can no longer be read. */
    capture,
    /** The page is being hidden, and may never be visible again. */
    flush(): void {
      sendImmediately()
      send('pause', false)
    },
    /** Stops the queue after sending what it holds. */
    dispose(): void {
      disposed = true
      clearTimeout(timer)
      if (!sessionId) {
        opening.abort()
        stop()
      } else if (lastSample) {
        sendImmediately()
        enqueue({ ...lastSample, event: 'pause', is_playing: false })
      }
    },
  }
}

export type WatchProgressQueue = ReturnType<typeof createWatchProgressQueue>
