/*
 * Runs casting for one video element: it connects a device, loads the bound source there, follows
 * the device's state messages and afterwards resumes on the element. One operation object stands
 * for a session, and whether it is still the current one decides if a late answer counts. While it
 * lasts, a remote playback is published for the element. A failed connection goes straight back to
 * idle; later failures, a lost connection and the viewer's own stop all go through disconnect,
 * which restores position and playback.
 */
import { answerInTime } from '@/shared/api/answer-in-time'
import { errorName, isAbortError } from '@/shared/api/errors'
import { toast } from '@/shared/ui/toast'
import { getMediaBinding } from '../media/media-bindings'
import { applyMediaCommand } from '../media/media-command'
import { setRemotePlayback } from '../media/remote-playbacks'
import type { CastSnapshot, MediaBinding } from '../terms/player-media'
import type { CastAdapter } from './cast-adapter'
import { castError, isCastCancelled, toastCastError } from './cast-error'
import {
  beginOperation,
  type CastOperation,
  createRemotePlayback,
  nothingLoaded,
} from './cast-operation'

export type CastPhase = 'idle' | 'connecting' | 'connected' | 'disconnecting'

/** Moves what a video element plays to a television, and brings it back when that ends for any reason. */
export class CastController {
  private readonly adapter: CastAdapter
  private readonly video: HTMLVideoElement
  private readonly onPhase: (phase: CastPhase) => void
  /**
   * Aborted by leave. This removes the element's listeners and tells pending calls that the player
   * has gone.
   */
  private readonly lifetime = new AbortController()
  /**
   * Becomes null as soon as disconnecting begins, not when it ends, so messages of the ending
   * session are ignored.
   */
  private operation: CastOperation | null = null
  /**
   * Keeps a new session from starting while the old one is still ending and operation is already
   * null.
   */
  private isDisconnecting = false
  private binding: MediaBinding | null = null
  private watchParty = false

  constructor(adapter: CastAdapter, video: HTMLVideoElement, onPhase: (phase: CastPhase) => void) {
    this.adapter = adapter
    this.video = video
    this.onPhase = onPhase
    const { signal } = this.lifetime
    // The element is silent as long as the television has the video.
    video.addEventListener('play', () => this.operation && video.pause(), { signal })
    video.addEventListener('ratechange', () => this.forwardRate(), { signal })
    void this.listen()
  }

  /** The player has something else to play, or went into a watch room: there the room steers the television. */
  follow(binding: MediaBinding | null, watchParty: boolean): void {
    this.binding = binding
    this.watchParty = watchParty
    // Until the device is connected only the fields change; start then loads whatever is bound at
    // that time.
    if (this.operation?.connected) void this.load(this.operation)
  }

  async start(): Promise<void> {
    const { adapter, video, binding } = this
    if (!binding || binding !== getMediaBinding(video)) return
    if (this.operation || this.isDisconnecting) return
    const operation = beginOperation(video)
    // Set before the wait, so a second start returns early and disconnect can end a connection
    // that is still being made.
    this.operation = operation
    this.onPhase('connecting')
    try {
      await adapter.connect({ operationId: operation.id })
    } catch (error) {
      // The session was ended during the wait, and whoever ended it also takes care of the phase.
      if (this.operation !== operation) return
      this.operation = null
      this.onPhase('idle')
      toastCastError(error)
      return
    }
    if (this.operation !== operation) return
    operation.connected = true
    this.onPhase('connected')
    await this.load(operation)
  }

  async disconnect(): Promise<void> {
    const { adapter, operation } = this
    if (!operation || this.isDisconnecting) return
    this.isDisconnecting = true
    // Cleared before the wait, so a load still under way finds itself outdated and sends no more
    // commands.
    this.operation = null
    this.onPhase('disconnecting')
    // The last state heard serves as a fallback if the adapter returns none or fails.
    let last = operation.snapshot
    try {
      // A television that has gone may never say goodbye.
      last = (await answerInTime(adapter.disconnect({ operationId: operation.id }))) ?? last
    } catch (error) {
      if (!this.lifetime.signal.aborted) toastCastError(error)
    }
    this.isDisconnecting = false
    // leave has already removed the remote playback, and there is no player to give the position
    // to.
    if (this.lifetime.signal.aborted) return
    this.takeBack(operation, last)
    this.onPhase('idle')
  }

  /** The player goes: the television stops, and nothing is brought back. */
  leave(): void {
    const { adapter, video, operation } = this
    this.lifetime.abort()
    this.operation = null
    setRemotePlayback(video, null)
    // Also null when disconnect is already running, so the adapter isn't asked twice.
    if (!operation) return
    adapter.disconnect({ operationId: operation.id }).catch((error: unknown) => {
      console.error('Cast cleanup failed', errorName(error))
    })
  }

  private async listen(): Promise<void> {
    const { signal } = this.lifetime
    try {
      const listener = await this.adapter.addListener('state', (snapshot) => this.hear(snapshot))
      const remove = () =>
        listener.remove().catch((error: unknown) => {
          console.error('Cast listener cleanup failed', errorName(error))
        })
      // If the player left during registration, the abort event has already passed and a listener
      // for it would never run.
      if (signal.aborted) await remove()
      else signal.addEventListener('abort', remove)
    } catch (error) {
      if (!signal.aborted) toastCastError(error)
    }
  }

  /** Gives the television what the element is bound to now. */
  private async load(operation: CastOperation): Promise<void> {
    const { adapter, video, binding } = this
    const { id: operationId } = operation
    // Each load gets a new id, even for the same source, so messages about an earlier load no
    // longer match. Without a binding the id is null and the device is suspended instead.
    const resourceId = binding && crypto.randomUUID()
    Object.assign(operation, nothingLoaded, { binding, resourceId })
    video.pause()
    this.publish(operation)
    try {
      if (binding && resourceId) {
        const position = binding.getPosition()
        const { playbackRate } = video
        await adapter.load({
          operationId,
          resourceId,
          position,
          playbackRate,
          // A television can't load an address without an origin.
          url: new URL(binding.url, video.baseURI).href,
          title: video.getAttribute('aria-label') ?? 'Vantik',
          contentType:
            binding.source.format === 'mp4' ? 'video/mp4' : 'application/vnd.apple.mpegurl',
          audioTrack: binding.getAudioTrack(),
        })
        // A newer load or the end of the session may have overtaken this one during the wait.
        if (operation.resourceId !== resourceId || this.operation !== operation) return
        if (!this.watchParty) {
          // Read after the wait, as is the speed, so a change made while the device was loading is
          // sent now. The position is still the one the load was given.
          const { playing } = operation
          await applyMediaCommand(video, { position, playing, playbackRate: video.playbackRate })
        }
      } else {
        await adapter.suspend({ operationId })
      }
    } catch (error) {
      // The failure of an overtaken load must not end the session that continues with a newer one.
      if (operation.resourceId === resourceId) this.giveUp(operation, error)
    }
  }

  /** The television says how things are. */
  private hear(snapshot: CastSnapshot): void {
    const { operation } = this
    // Ignores messages that come before connect has resolved or that belong to another session.
    if (!operation?.connected || snapshot.operationId !== operation.id) return
    const isAboutThis = snapshot.resourceId === operation.resourceId
    // A lost connection is recorded whichever resource it names, because it ends the whole
    // session.
    if (isAboutThis || !snapshot.connected) {
      // For another speed a television loads the film again, and doesn't know its length meanwhile.
      const duration = snapshot.duration || (operation.snapshot?.duration ?? 0)
      operation.snapshot = { ...snapshot, duration }
    }
    if (!snapshot.connected || (isAboutThis && snapshot.error)) {
      void this.disconnect()
      return
    }
    if (!isAboutThis) return
    const { ready, ended, commandRevision } = snapshot
    // A device that isn't ready doesn't overwrite the last known position.
    if (ready) operation.position = snapshot.position
    // It may have been stopped with the television's own remote control.
    const isSettled = operation.pendingCommand === null && ready && !ended && commandRevision > 0
    // With a command pending or a command revision of 0, a paused device says nothing about the
    // viewer's wish, so playing keeps its value.
    if (isSettled) operation.playing = !snapshot.paused
    if (snapshot.played && operation.binding) operation.binding.remotePlaybackStarted = true
    this.publish(operation)
  }

  private publish(operation: CastOperation): void {
    const { adapter, video } = this
    // The callbacks keep this operation, so a remote playback published earlier can tell that its
    // session is over.
    const remote = createRemotePlayback(operation, {
      adapter,
      isCurrent: () => this.operation === operation,
      isBound: () => this.isBoundTo(operation.binding),
      giveUp: (error) => this.giveUp(operation, error),
    })
    setRemotePlayback(video, remote)
  }

  private isBoundTo(binding: MediaBinding | null): boolean {
    // Both must agree: the element's binding can change before follow is told of it.
    return binding === this.binding && binding === getMediaBinding(this.video)
  }

  private giveUp(operation: CastOperation, error: unknown): void {
    // Failures of a past session and cancellations end nothing and show no message.
    if (this.operation !== operation || isCastCancelled(error)) return
    toastCastError(error)
    void this.disconnect()
  }

  /** The viewer has chosen another speed; without a television the element has it already. */
  private forwardRate(): void {
    const { video, operation } = this
    const { playbackRate } = video
    // A television that hasn't loaded the film yet gets the speed with it.
    if (!operation || operation.position === null || this.watchParty) return
    // A speed the operation already has isn't sent again.
    if (playbackRate !== operation.playbackRate) void applyMediaCommand(video, { playbackRate })
  }

  /** The element goes on where the television was. */
  private takeBack(operation: CastOperation, last: CastSnapshot | null): void {
    const { video } = this
    const { binding, pendingCommand, pendingSeek } = operation
    // A final state about another resource says nothing about this video's position and is
    // dropped.
    const final = last?.resourceId === operation.resourceId ? last : null
    const failure = operation.snapshot?.error ?? final?.error
    // False if the device never connected, nothing was loaded or the player has moved on to
    // something else; the element then keeps its position and isn't started.
    const isReturned = operation.connected && binding !== null && this.isBoundTo(binding)
    if (failure) toastCastError(castError(failure))
    if (isReturned) {
      const heard = final?.ready ? final.position : operation.position
      // A seek the device hasn't confirmed wins over the position heard. With a pending seek to
      // 600 and 300 heard, the video resumes at 600.
      const position = pendingSeek?.position ?? heard ?? binding.getPosition()
      // The television may have measured the same video a little longer.
      const place = Math.min(position, video.duration || Number.POSITIVE_INFINITY)
      // For a position of 1500.4 and a duration of 1500 this is 1500; an unknown duration sets no
      // limit. A position that is NaN fails the comparison and is not restored.
      if (place >= 0) binding.restorePosition(place)
    }
    setRemotePlayback(video, null)

    // The device's final state counts only if it was ready with no command pending. Otherwise the
    // state the operation was meant to have decides.
    const hasPlayed = final?.ready && pendingCommand === null ? !final.paused : operation.playing
    const canPlay = video.readyState >= HTMLMediaElement.HAVE_METADATA
    if (isReturned && hasPlayed && canPlay && !failure && !this.watchParty) {
      void this.playHere(binding)
    }
  }

  private async playHere(binding: MediaBinding): Promise<void> {
    try {
      await this.video.play()
    } catch (error) {
      // An app that sleeps keeps it silent.
      if (!isAbortError(error)) console.error('Local playback after Cast failed', errorName(error))
      // The hint would be out of place if the player has left, a new session has begun or another
      // source is bound.
      if (this.lifetime.signal.aborted || this.operation || !this.isBoundTo(binding)) return
      toast.info('Нажмите «Воспроизвести», чтобы продолжить на этом устройстве.')
    }
  }
}
