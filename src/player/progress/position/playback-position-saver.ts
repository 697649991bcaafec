import { AppError } from '@/shared/api/errors/api-errors'
import type {
  PlaybackPositionResponse,
  PlaybackPositionSaveRequest,
} from '@/shared/contracts/playback-positions.contract'
import type { PlayerProvider } from '@/shared/contracts/player-catalog.contract'
import { withTimeout } from '@/shared/utils/with-timeout'
import { isPermanentFailure, retryUnauthorized } from '../request-failures'
import { fetchPlaybackPositions, savePlaybackPosition } from './playback-positions-api'

/** The saver itself adds which revision it follows, and a number of its own. */
export type PositionSave = Omit<PlaybackPositionSaveRequest, 'revision' | 'update_id'>

interface PlaybackPositionSaverOptions {
  animeId: number
  provider: PlayerProvider
  /** Of the position that the server has; null when it has none. Asked before the first save. */
  findRevision: () => string | null
  onSaved: (saved: PlaybackPositionResponse) => void
  /** Hears of each run of passing failures once, and of a final one always. */
  onError: (error: unknown, retryable: boolean) => void
}

/** The saves that are being sent, and the titles that they are of. */
const pendingSaves = new Map<Promise<void>, number>()

/**
 * Resolves once no save of the title is on its way, be it of a player that has gone. One that gets no answer is waited
 * for a moment only.
 */
export async function waitForPositionSaves(animeId: number): Promise<void> {
  const saves = [...pendingSaves].filter(([, title]) => title === animeId)
  await withTimeout(Promise.all(saves.map(([sending]) => sending)))
}

/**
 * Sends positions one at a time. While one is on its way only the newest waits; one that has failed is sent
 * again before any newer one, with the next save or when it is asked to. A place that another player has saved is never
 * written over unasked: this one stops and says so, until the viewer starts the film here again.
 */
export function createPlaybackPositionSaver(options: PlaybackPositionSaverOptions) {
  const { animeId, provider, findRevision, onSaved, onError } = options
  let revision: string | null | undefined
  let latest: PositionSave | null = null
  let current: PlaybackPositionSaveRequest | null = null
  let running = false
  let stopped = false
  let reported = false
  /** The viewer knows of the other player's place, and has started the film here all the same. */
  let overridesConflict = false
  let lastSaved: string | undefined

  async function takeLatest({ user_id, source_token, position }: PositionSave): Promise<void> {
    latest = null
    if (JSON.stringify(position) === lastSaved) return
    if (revision === undefined) {
      // The last save of a player that has just gone makes the revision that this one follows.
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
    /** The viewer has started the film, or another episode has begun. */
    start(): void {
      overridesConflict ||= stopped
      stopped = false
    },
    /** Another player is right. */
    stop(): void {
      stopped = true
    },
    /** A place may be the server's already, although its answer got lost. */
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
