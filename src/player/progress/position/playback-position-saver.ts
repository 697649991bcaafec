import { AppError } from '@/shared/api/errors/api-errors'
import type {
  PlaybackPositionResponse,
  PlaybackPositionSaveRequest,
} from '@/shared/contracts/playback-positions.contract'
import type { PlayerProvider } from '@/shared/contracts/player-catalog.contract'
import { withTimeout } from '@/shared/utils/with-timeout'
import { isPermanentFailure, retryUnauthorized } from '../request-failures'
import { fetchPlaybackPositions, savePlaybackPosition } from './playback-positions-api'

/** The saver adds the base revision and an id that makes the request idempotent. */
export type PositionSave = Omit<PlaybackPositionSaveRequest, 'revision' | 'update_id'>

interface PlaybackPositionSaverOptions {
  animeId: number
  provider: PlayerProvider
  /** The revision of the server's position, or null. Called before the first save. */
  findRevision: () => string | null
  onSaved: (saved: PlaybackPositionResponse) => void
  /** Called once per series of transient failures, and for every permanent one. */
  onError: (error: unknown, retryable: boolean) => void
}

/** The running saves, with their title's id. */
const pendingSaves = new Map<Promise<void>, number>()

/**
 * Resolves when all saves of the title have finished, also those of unmounted players. Times out when the server
 * doesn't respond.
 */
export async function waitForPositionSaves(animeId: number): Promise<void> {
  const saves = [...pendingSaves].filter(([, title]) => title === animeId)
  await withTimeout(Promise.all(saves.map(([sending]) => sending)))
}

/**
 * Saves positions one at a time. During a request only the newest position is kept. A failed request is retried
 * before any newer one, by the next save or by `retry`. Saves use optimistic locking: when another player has saved a
 * position meanwhile, this one stops and reports it until the viewer starts the video here again.
 */
export function createPlaybackPositionSaver(options: PlaybackPositionSaverOptions) {
  const { animeId, provider, findRevision, onSaved, onError } = options
  let revision: string | null | undefined
  let latest: PositionSave | null = null
  let current: PlaybackPositionSaveRequest | null = null
  let running = false
  let stopped = false
  let reported = false
  /** The viewer has started the video here although another player has saved a newer position. */
  let overridesConflict = false
  let lastSaved: string | undefined

  async function takeLatest({ user_id, source_token, position }: PositionSave): Promise<void> {
    latest = null
    if (JSON.stringify(position) === lastSaved) return
    if (revision === undefined) {
      // The last save of an unmounted player creates the revision that this save is based on.
      await waitForPositionSaves(animeId)
      revision = findRevision()
    }
    current = { revision, update_id: crypto.randomUUID(), user_id, source_token, position }
  }

  async function sendCurrent(request: PlaybackPositionSaveRequest): Promise<void> {
    const saved = await retryUnauthorized(() => savePlaybackPosition(animeId, provider, request))
    revision = saved.revision
    lastSaved = JSON.stringify(request.position)
    current = null
    reported = false
    overridesConflict = false
    onSaved(saved)
  }

  async function sendWithConflictRetry(request: PlaybackPositionSaveRequest): Promise<void> {
    try {
      await sendCurrent(request)
    } catch (error) {
      if (!overridesConflict || !isConflict(error)) throw error
      const positions = await fetchPlaybackPositions(animeId)
      revision = positions.find((saved) => saved.provider === provider)?.revision ?? null
      current = { ...request, revision, update_id: crypto.randomUUID() }
      overridesConflict = false
    }
  }

  async function sendAll(): Promise<void> {
    if (running || stopped) return
    running = true
    try {
      while (latest || current) {
        if (latest && !current) await takeLatest(latest)
        if (current) await sendWithConflictRetry(current)
      }
    } catch (error) {
      stopped = isPermanentFailure(error)
      if (stopped) current = null
      if (stopped || !reported) onError(error, !stopped)
      reported = true
    } finally {
      running = false
    }
  }

  function send(): void {
    const sending = sendAll().finally(() => pendingSaves.delete(sending))
    pendingSaves.set(sending, animeId)
  }

  return {
    /** The viewer has started the video, or the next episode has begun. */
    start(): void {
      overridesConflict ||= stopped
      stopped = false
    },
    /** Another player has the current position. */
    stop(): void {
      stopped = true
    },
    /** The server may have saved the position although its response got lost. */
    hasUnconfirmedSave: () => current !== null,
    save(position: PositionSave): void {
      latest = position
      send()
    },
    retry(): void {
      if (running || stopped) return
      reported = false
      send()
    },
  }
}

function isConflict(error: unknown): boolean {
  return error instanceof AppError && error.code === 'PLAYBACK_POSITION_CONFLICT'
}
