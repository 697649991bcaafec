import { errorName, isAbortError } from '@/shared/api/errors/api-errors'
import { toast } from '@/shared/ui/toasts/toast'
import { withTimeout } from '@/shared/utils/with-timeout'
import type {
  CastSnapshot,
  MediaBinding,
  PlayerAudioTrack,
  RemoteCommand,
  RemotePlayback,
} from '../common/player-media'
import { getMediaBinding } from '../media/media-bindings'
import { applyMediaCommand } from '../media/media-command'
import { getRemotePlayback, setRemotePlayback } from '../media/remote-playbacks'
import type { CastAdapter } from './cast-adapter'
import { castError, isCastCancelled, toastCastError } from './cast-error'

export type CastPhase = 'idle' | 'connecting' | 'connected' | 'disconnecting'

interface CastOperationOptions {
  adapter: CastAdapter
  video: HTMLVideoElement
  /** In a watch room, the room controls playback on the cast device. */
  watchParty: boolean
  onPhase: (phase: CastPhase) => void
}

/** One cast session. Until it ends, the player controls it in place of the video element. */
export class CastOperation implements RemotePlayback {
  binding: MediaBinding | null = null
  snapshot: CastSnapshot | null = null
  receivedAt = 0
  playing: boolean
  playbackRate: number
  private readonly operationId = crypto.randomUUID()
  private readonly adapter: CastAdapter
  private readonly video: HTMLVideoElement
  private readonly onPhase: (phase: CastPhase) => void
  private readonly lifetime = new AbortController()
  private phase: CastPhase = 'idle'
  private watchParty: boolean
  /** Identifies the loaded source on the cast device. */
  private resourceId: string | null = null
  /** The command that the device hasn't confirmed yet. */
  private pending: (RemoteCommand & { issuedAt: number }) | null = null

  constructor({ adapter, video, watchParty, onPhase }: CastOperationOptions) {
    this.adapter = adapter
    this.video = video
    this.watchParty = watchParty
    this.onPhase = onPhase
    this.playing = !video.paused
    this.playbackRate = video.playbackRate
  }

  async start(): Promise<void> {
    const { adapter, operationId, video } = this
    const { signal } = this.lifetime
    // The local video stays paused while the cast device plays.
    video.addEventListener('play', () => video.pause(), { signal })
    video.addEventListener('ratechange', () => this.forwardRate(), { signal })
    void this.listen()
    this.setPhase('connecting')
    try {
      await adapter.connect({ operationId })
    } catch (error) {
      if (this.phase !== 'connecting') return
      this.end()
      toastCastError(error)
      return
    }
    if (this.phase !== 'connecting') return
    this.setPhase('connected')
    await this.load()
  }

  /** Loads what the element is bound to now, after a new source or a change of watch room. */
  reload(watchParty: boolean): void {
    this.watchParty = watchParty
    if (this.phase === 'connected') void this.load()
  }

  async disconnect(): Promise<void> {
    const { adapter, operationId, resourceId } = this
    if (this.phase === 'disconnecting') return
    this.setPhase('disconnecting')
    try {
      // A device that has lost its connection may never answer.
      const last = await withTimeout(adapter.disconnect({ operationId }))
      if (last?.resourceId === resourceId && !this.snapshot?.error) this.updateSnapshot(last)
    } catch (error) {
      if (!this.lifetime.signal.aborted) toastCastError(error)
    }
    if (!this.lifetime.signal.aborted) this.resumeLocally()
  }

  /** The player unmounts: casting stops, and playback doesn't return to this device. */
  dispose(): void {
    const { adapter, operationId } = this
    this.end()
    adapter.disconnect({ operationId }).catch((error: unknown) => {
      console.error('Cast cleanup failed', errorName(error))
    })
  }

  /** The expected position after the last seek; null once the device has confirmed it. */
  getPendingPosition(): number | null {
    if (!this.pending?.seek) return null
    const { position, playing, playbackRate, issuedAt } = this.pending
    const elapsed = playing ? ((performance.now() - issuedAt) / 1000) * playbackRate : 0
    return Math.min(position + elapsed, this.snapshot?.duration || Number.POSITIVE_INFINITY)
  }

  async apply(requested: RemoteCommand): Promise<void> {
    const { adapter, operationId, resourceId, binding } = this
    if (!resourceId || !this.isPlaying(resourceId)) return
    // The device executes only the newest command, so that has to repeat an unconfirmed seek.
    const pendingPosition = requested.seek ? null : this.getPendingPosition()
    const command =
      pendingPosition === null ? requested : { ...requested, position: pendingPosition, seek: true }
    const pending = { ...command, issuedAt: performance.now() }
    this.pending = pending
    this.playing = command.playing
    this.playbackRate = command.playbackRate
    try {
      await adapter.apply({ operationId, resourceId, ...command })
      const isNewest = this.pending === pending && this.isPlaying(resourceId)
      if (isNewest && command.seek) binding?.acceptPosition()
    } catch (error) {
      if (this.pending === pending) this.disconnectAfterFailure(error, resourceId)
    } finally {
      if (this.pending === pending && this.isPlaying(resourceId)) this.pending = null
    }
  }

  volume(volume: number, muted: boolean): void {
    const { adapter, operationId } = this
    if (this.phase !== 'connected') return
    adapter.volume({ operationId, volume, muted }).catch((error: unknown) => {
      if (this.phase === 'connected') toastCastError(error)
    })
  }

  audio(audioTrack: PlayerAudioTrack): void {
    const { adapter, operationId, resourceId } = this
    if (!resourceId || !this.isPlaying(resourceId)) return
    adapter
      .audio({ operationId, resourceId, audioTrack })
      .catch((error: unknown) => this.disconnectAfterFailure(error, resourceId))
  }

  private setPhase(phase: CastPhase): void {
    this.phase = phase
    this.onPhase(phase)
  }

  private end(): void {
    this.lifetime.abort()
    setRemotePlayback(this.video, null)
    this.setPhase('idle')
  }

  private async listen(): Promise<void> {
    const { signal } = this.lifetime
    try {
      const listener = await this.adapter.addListener('state', (snapshot) =>
        this.handleSnapshot(snapshot),
      )
      const remove = () =>
        listener.remove().catch((error: unknown) => {
          console.error('Cast listener cleanup failed', errorName(error))
        })
      if (signal.aborted) await remove()
      else signal.addEventListener('abort', remove)
    } catch (error) {
      if (!signal.aborted) toastCastError(error)
    }
  }

  /** Loads the element's current source on the device. */
  private async load(): Promise<void> {
    const { adapter, operationId, video } = this
    const binding = getMediaBinding(video)
    const resourceId = binding && crypto.randomUUID()
    this.binding = binding
    this.resourceId = resourceId
    this.snapshot = null
    this.pending = null
    video.pause()
    this.publish()
    try {
      if (!binding || !resourceId) {
        await adapter.suspend({ operationId })
        return
      }
      const position = binding.getPosition()
      await adapter.load({
        operationId,
        resourceId,
        position,
        playbackRate: video.playbackRate,
        // Cast devices need an absolute URL.
        url: new URL(binding.url, video.baseURI).href,
        title: video.getAttribute('aria-label') ?? 'Vantik',
        contentType:
          binding.source.format === 'mp4' ? 'video/mp4' : 'application/vnd.apple.mpegurl',
        audioTrack: binding.getAudioTrack(),
      })
      if (this.resourceId !== resourceId || this.watchParty) return
      const { playing } = this
      await this.apply({ position, playing, playbackRate: video.playbackRate, seek: true })
    } catch (error) {
      this.disconnectAfterFailure(error, resourceId)
    }
  }

  private handleSnapshot(snapshot: CastSnapshot): void {
    const { operationId, resourceId } = this
    if (this.phase !== 'connected' || snapshot.operationId !== operationId) return
    const isCurrentResource = snapshot.resourceId === resourceId
    if (isCurrentResource) this.updateSnapshot(snapshot)
    if (!snapshot.connected || (isCurrentResource && snapshot.error)) void this.disconnect()
    else if (isCurrentResource) this.publish()
  }

  private updateSnapshot(snapshot: CastSnapshot): void {
    const { ready, ended, paused, commandRevision } = snapshot
    // For another playback rate the device reloads the video, and reports no duration meanwhile.
    const duration = snapshot.duration || (this.snapshot?.duration ?? 0)
    this.snapshot = { ...snapshot, duration }
    // Playback may have been paused with the TV's own remote control.
    const isSettled = this.pending === null && ready && !ended && commandRevision > 0
    if (isSettled) this.playing = !paused
  }

  private publish(): void {
    this.receivedAt = performance.now()
    setRemotePlayback(this.video, this)
  }

  /** Whether the device still plays this resource, and the element is still bound to it. */
  private isPlaying(resourceId: string | null): boolean {
    const { phase, binding, video } = this
    const isCurrent = phase === 'connected' && this.resourceId === resourceId
    return isCurrent && binding === getMediaBinding(video)
  }

  /** Reports the failure and returns playback to this device. */
  private disconnectAfterFailure(error: unknown, resourceId: string | null): void {
    if (!this.isPlaying(resourceId) || isCastCancelled(error)) return
    toastCastError(error)
    void this.disconnect()
  }

  /** Forwards a new playback rate; without a cast device the element has it already. */
  private forwardRate(): void {
    const { video, watchParty, snapshot } = this
    const { playbackRate } = video
    // A video that hasn't loaded yet gets the playback rate with its load request.
    if (watchParty || !snapshot?.duration || playbackRate === this.playbackRate) return
    void applyMediaCommand(video, { playbackRate })
  }

  /** Resumes on this device at the cast device's position. */
  private resumeLocally(): void {
    const { video, binding, snapshot, pending, watchParty } = this
    const isStillBound = binding !== null && binding === getMediaBinding(video)
    if (snapshot?.error) toastCastError(castError(snapshot.error))
    if (isStillBound) {
      const lastPosition = snapshot?.duration ? snapshot.position : binding.getPosition()
      const position = pending?.seek ? pending.position : lastPosition
      // The cast device may report a slightly longer duration for the same video.
      const resumePosition = Math.min(position, video.duration || Number.POSITIVE_INFINITY)
      if (resumePosition >= 0) binding.restorePosition(resumePosition)
    }
    this.end()
    const isOver = snapshot?.ended || snapshot?.error || watchParty
    const canPlay = video.readyState >= HTMLMediaElement.HAVE_METADATA
    if (isStillBound && this.playing && !isOver && canPlay) void playLocally(video)
  }
}

async function playLocally(video: HTMLVideoElement): Promise<void> {
  const binding = getMediaBinding(video)
  try {
    await video.play()
  } catch (error) {
    // An app in the background isn't allowed to start playback.
    if (!isAbortError(error)) console.error('Local playback after Cast failed', errorName(error))
    if (getMediaBinding(video) !== binding || getRemotePlayback(video)) return
    toast.info('Нажмите «Воспроизвести», чтобы продолжить на этом устройстве.')
  }
}
