import type {
  CastSnapshot,
  MediaBinding,
  RemoteCommand,
  RemotePlayback,
} from '../terms/player-media'
import type { CastAdapter } from './cast-adapter'
import { isCastCancelled, toastCastError } from './cast-error'

/** One turn of playing on a television, from the choice of it to the way back. */
export interface CastOperation {
  readonly id: string
  connected: boolean
  /** What the television plays, and the name that it was given for that. */
  binding: MediaBinding | null
  resourceId: string | null
  snapshot: CastSnapshot | null
  /** Where the television last was in it. */
  position: number | null
  /** What the viewer wants. */
  playing: boolean
  playbackRate: number
  commandVersion: number
  /** The command that is on its way. */
  pendingCommand: number | null
  /** A place that the television has yet to confirm. */
  pendingSeek: (RemoteCommand & { issuedAt: number }) | null
}

export function beginOperation({ paused, playbackRate }: HTMLVideoElement): CastOperation {
  return {
    id: crypto.randomUUID(),
    connected: false,
    playing: !paused,
    playbackRate,
    commandVersion: 0,
    ...nothingLoaded,
  }
}

export const nothingLoaded = {
  binding: null,
  resourceId: null,
  snapshot: null,
  position: null,
  pendingCommand: null,
  pendingSeek: null,
}

interface CastControl {
  adapter: CastAdapter
  /** Whether the operation still runs. */
  isCurrent: () => boolean
  /** Whether the element is still bound to what the television plays. */
  isBound: () => boolean
  /** Brings the video back because of a failure. */
  giveUp: (error: unknown) => void
}

/** What the player steers in the element's place while a television plays. */
export function createRemotePlayback(
  operation: CastOperation,
  { adapter, isCurrent, isBound, giveUp }: CastControl,
): RemotePlayback {
  const { id: operationId, binding, resourceId, snapshot } = operation
  const isValid = () => isCurrent() && operation.resourceId === resourceId && isBound()

  function fail(error: unknown): void {
    if (isValid() && !isCastCancelled(error)) giveUp(error)
  }

  return {
    binding,
    snapshot,
    receivedAt: performance.now(),
    get playing() {
      return operation.playing
    },
    get playbackRate() {
      return operation.playbackRate
    },
    getPendingPosition: () => pendingPosition(operation),

    async apply(asked) {
      if (!resourceId || !operation.connected || !isValid()) return false
      // A television carries out the newest command alone, so that has to hold a seek that isn't done yet.
      const pending = asked.seek ? null : pendingPosition(operation)
      const command = pending === null ? asked : { ...asked, position: pending, seek: true }
      operation.commandVersion += 1
      const version = operation.commandVersion
      operation.pendingCommand = version
      operation.playing = command.playing
      operation.playbackRate = command.playbackRate
      if (command.seek) operation.pendingSeek = { ...command, issuedAt: performance.now() }
      try {
        await adapter.apply({ operationId, resourceId, ...command })
        if (!isValid() || operation.commandVersion !== version) return false
        if (command.seek) {
          binding?.acceptPosition()
          operation.pendingSeek = null
        }
        return true
      } catch (error) {
        if (operation.pendingCommand === version) fail(error)
        return false
      } finally {
        if (isValid() && operation.pendingCommand === version) operation.pendingCommand = null
      }
    },

    volume(volume, muted) {
      if (!isCurrent()) return
      adapter.volume({ operationId, volume, muted }).catch((error: unknown) => {
        if (isCurrent()) toastCastError(error)
      })
    },

    audio(audioTrack) {
      if (resourceId && isValid()) {
        adapter.audio({ operationId, resourceId, audioTrack }).catch(fail)
      }
    },
  }
}

/** Where the last seek will have led by now; null when the television has done it. */
function pendingPosition({ pendingSeek, snapshot }: CastOperation): number | null {
  if (!pendingSeek) return null
  const { position, playing, playbackRate, issuedAt } = pendingSeek
  const elapsed = playing ? ((performance.now() - issuedAt) / 1000) * playbackRate : 0
  const end = snapshot?.ready ? snapshot.duration : Number.POSITIVE_INFINITY
  return Math.min(position + elapsed, end)
}
