/*
 * Runs one cast operation from attaching to a device until closing. Commands pass through a
 * promise queue, so the device gets them one at a time in call order, and those for a resource
 * recheck that it is still current after waiting. SDK events and finished commands both lead to
 * `publish`, which turns the SDK's state into a snapshot and emits it. Each load creates a new
 * resource object, whose identity invalidates older commands. Closing is final.
 */
import { errorName } from '@/shared/api/errors/api-errors'
import type { CastSnapshot, RemoteCommand } from '../../common/player-media'
import type { CastAudioTrack, CastLoadRequest } from '../cast-adapter'
import { castError } from '../cast-error'
import {
  endCastSession,
  openMedia,
  ownMedia,
  seekTo,
  selectDub,
  setPlaying,
  stopMedia,
} from './cast-media'
import { type CastMedia, type CastSession, castSdk, type SessionStateEvent } from './cast-sdk'

/** The last requested source. */
interface CastResource {
  request: CastLoadRequest
  media: CastMedia | null
  /** The media is loaded and its audio track selected. */
  ready: boolean
  /**
   * Stays true once playback was requested or seen, even through pauses and reloads; only a new
   * `load` resets it.
   */
  played: boolean
  /** The number of the newest command, and of the last one that was executed. */
  revision: number
  appliedRevision: number
}

const noop = () => {}

/** Controls one cast device through Google's SDK and queues its commands. */
export class WebCastSession {
  readonly id: string
  closed = false
  private readonly emit: (snapshot: CastSnapshot) => void
  private session: CastSession | null = null
  private resource: CastResource | null = null
  /**
   * The last snapshot from normal operation. Disconnections and interruptions are emitted as
   * altered copies and not stored, so its position remains usable.
   */
  private snapshot: CastSnapshot | undefined
  private queue: Promise<unknown> = Promise.resolve()
  private unsubscribeSession = noop
  private releaseMedia = noop

  constructor(id: string, emit: (snapshot: CastSnapshot) => void) {
    this.id = id
    this.emit = emit
  }

  get isAttached(): boolean {
    return this.session !== null
  }

  attach(session: CastSession): void {
    const { CastContext, CastContextEventType, ...player } = castSdk().cast.framework
    const context = CastContext.getInstance()
    const controller = new player.RemotePlayerController(new player.RemotePlayer())
    const { SESSION_STATE_CHANGED } = CastContextEventType
    const { ANY_CHANGE } = player.RemotePlayerEventType
    controller.addEventListener(ANY_CHANGE, this.publish)
    context.addEventListener(SESSION_STATE_CHANGED, this.sessionChanged)
    this.unsubscribeSession = () => {
      controller.removeEventListener(ANY_CHANGE, this.publish)
      context.removeEventListener(SESSION_STATE_CHANGED, this.sessionChanged)
    }
    // Until this is set, `publish` does nothing and the adapter regards the connection as still
    // being made.
    this.session = session
  }

  async load(request: CastLoadRequest): Promise<void> {
    const resource: CastResource = {
      request: { ...request },
      media: null,
      ready: false,
      played: false,
      revision: 0,
      appliedRevision: 0,
    }
    this.releaseMedia()
    // Replaced right away, not when the queue gets there, so waiting commands for the previous
    // resource fail their check instead of reaching the device.
    this.resource = resource
    this.publish()
    await this.enqueue(() => this.loadMedia(resource))
  }

  async apply(resourceId: string, command: RemoteCommand): Promise<void> {
    const resource = this.requireCurrent(resourceId)
    const { position, playing, playbackRate } = command
    const requestedAt = performance.now()
    // Each command outdates those before it. If three arrive during a load, the first two are
    // cancelled when their turn comes and only the third is executed.
    resource.revision += 1
    const { revision } = resource
    const requireNewest = () => {
      this.requireResource(resource)
      if (resource.revision !== revision) throw castError('cancelled')
    }

    await this.enqueue(async () => {
      requireNewest()
      // A failed load leaves the resource not ready, and nothing may be sent to half-prepared
      // media.
      if (!resource.ready || !resource.media) throw castError('cancelled')
      // After the end the device has unloaded the media.
      const reloads =
        resource.media.playbackRate !== playbackRate || resource.media.playerState === 'IDLE'
      // A new speed takes effect by loading the media again with it. The position goes into the
      // request too, so the load starts there and snapshots report it meanwhile.
      if (reloads) {
        Object.assign(resource.request, { position, playbackRate })
        await this.loadMedia(resource)
        requireNewest()
        // A load can succeed without the device adopting the speed, so the reported value is
        // compared.
        if (resource.media.playbackRate !== playbackRate) throw castError('speed')
      }
      const { media } = resource
      if (command.seek || reloads) {
        const duration = durationOf(media)
        // Negated as a whole, so that a NaN position is rejected as well. An unknown duration
        // counts as 0 and also fails.
        if (!(duration > 0 && position >= 0 && position <= duration)) throw castError('media')
        // While playing, the target moves on by the time spent waiting: position 100 at speed 1.5,
        // sent 2 seconds after the request, becomes 103. It is capped at the duration; a paused
        // video keeps its exact position.
        const elapsed = playing ? ((performance.now() - requestedAt) / 1000) * playbackRate : 0
        await seekTo(media, Math.min(position + elapsed, duration), playing)
      } else {
        await setPlaying(media, playing)
      }
      requireNewest()
      // Snapshots carry this number, which tells those that reflect the command from earlier ones.
      resource.appliedRevision = revision
      if (playing) resource.played = true
      this.publish()
    })
  }

  async audio(resourceId: string, track: CastAudioTrack): Promise<void> {
    const resource = this.requireCurrent(resourceId)
    // Kept in the request, so a later reload selects the same track. As it is set before queueing,
    // tasks that are still waiting pick the newest choice.
    resource.request.audioTrack = track
    await this.enqueue(() => this.selectAudio(resource))
  }

  async volume(volume: number, muted: boolean): Promise<void> {
    await this.enqueue(async () => {
      if (!this.session) throw castError('connection')
      await this.session.setVolume(volume)
      if (this.closed) throw castError('cancelled')
      await this.session.setMute(muted)
      this.publish()
    })
  }

  async suspend(): Promise<void> {
    this.releaseMedia()
    this.resource = null
    this.publish()
    await this.enqueue(async () => {
      // If a new source was requested while this task waited, nothing is stopped, because that
      // load replaces the media itself. Another sender's media is left alone.
      const media = !this.resource && this.session && ownMedia(this.session, this.id)
      if (media) await stopMedia(media)
    })
  }

  close(): CastSnapshot | undefined {
    if (this.closed) return this.snapshot
    // Must come before the flag is set, since `publish` does nothing afterwards. The returned
    // snapshot then has the latest position.
    this.publish()
    this.closed = true
    this.releaseMedia()
    this.unsubscribeSession()
    if (this.session) endCastSession(this.session, this.id)
    return this.snapshot
  }

  private readonly sessionChanged = ({ session, sessionState }: SessionStateEvent): void => {
    if (session !== this.session || sessionState !== 'SESSION_ENDED') return
    // Repeats the last snapshot, so the position survives the end of the session.
    if (this.snapshot) this.emit({ ...this.snapshot, connected: false })
    else this.publish()
  }

  /**
   * An arrow property, because the SDK calls it without `this` and removing the listener needs the
   * same reference.
   */
  private readonly publish = (): void => {
    const { session, resource, snapshot } = this
    if (this.closed || !session) return
    const connected = ['SESSION_STARTED', 'SESSION_RESUMED'].includes(session.getSessionState())
    const interruption = resource && findInterruption(session, resource)
    // When the connection or the media is lost, the SDK may describe nothing or another sender's
    // video. The last normal snapshot is repeated with just the changed field.
    if (!connected && snapshot) {
      this.emit({ ...snapshot, connected })
    } else if (interruption) {
      if (snapshot) this.emit({ ...snapshot, error: interruption })
    } else {
      // Must precede `describe`, which copies this flag into the snapshot.
      if (resource?.media?.playerState === 'PLAYING') resource.played = true
      this.snapshot = { ...this.describe(session, resource), connected }
      this.emit(this.snapshot)
    }
  }

  private describe(
    session: CastSession,
    resource: CastResource | null,
  ): Omit<CastSnapshot, 'connected'> {
    // Until the media is loaded, position and speed come from the request. Being ready also takes
    // a known duration, without which `apply` can't seek.
    const media = resource?.media
    const state = media?.playerState
    return {
      operationId: this.id,
      resourceId: resource?.request.resourceId ?? null,
      ready: resource?.ready === true && durationOf(media) > 0,
      position: this.positionOf(resource),
      duration: durationOf(media),
      paused: !media || state === 'PAUSED' || state === 'IDLE',
      ended: media?.idleReason === 'FINISHED',
      buffering: !resource?.ready || state === 'BUFFERING',
      playbackRate: media?.playbackRate ?? resource?.request.playbackRate ?? 1,
      volume: session.getVolume(),
      muted: session.isMute(),
      played: resource?.played ?? false,
      commandRevision: resource?.appliedRevision ?? 0,
      ...(media?.idleReason === 'ERROR' && { error: 'media' }),
    }
  }

  private positionOf(resource: CastResource | null): number {
    const media = resource?.media
    if (!media) return resource?.request.position ?? 0
    if (media.idleReason === 'FINISHED') return durationOf(media)
    // The stored position may still belong to the previous source, so it is reused only for the
    // same resource.
    const isSame = this.snapshot?.resourceId === resource.request.resourceId
    // Idle devices report position 0, wherever they have stopped.
    if (media.playerState === 'IDLE' && isSame) return this.snapshot?.position ?? 0
    return finiteOrZero(media.getEstimatedTime())
  }

  private enqueue(task: () => Promise<void>): Promise<void> {
    const run = this.queue.then(() => {
      // Checked when the task's turn comes, so closing cancels everything that is still waiting.
      if (this.closed) throw castError('cancelled')
      return task()
    })
    // The caller gets the rejection through `run`, while the queue goes on from a caught copy.
    // Otherwise one failed command would make all later ones fail without running.
    this.queue = run.catch((error: unknown) => {
      console.debug('Cast command completed with an error', errorName(error))
    })
    return run
  }

  private requireCurrent(resourceId: string): CastResource {
    if (this.resource?.request.resourceId !== resourceId) throw castError('cancelled')
    return this.resource
  }

  /** Throws when the session or its media has changed. To be called after every `await`. */
  private requireResource(resource: CastResource): CastSession {
    // Compares the object, not its id, so loading the same resource again also cancels older
    // commands.
    if (this.closed || this.resource !== resource) throw castError('cancelled')
    if (!this.session) throw castError('connection')
    const interruption = findInterruption(this.session, resource)
    if (interruption) throw castError(interruption)
    return this.session
  }

  private async loadMedia(resource: CastResource): Promise<void> {
    const session = this.requireResource(resource)
    this.releaseMedia()
    // A resource that isn't ready has no interruption, so replacing its media isn't mistaken for a
    // takeover by another sender.
    Object.assign(resource, { ready: false, media: null })
    this.publish()
    const media = await openMedia(session, resource.request)
    // Checked before subscribing, so an abandoned load leaves no listener behind.
    this.requireResource(resource)
    resource.media = media
    media.addUpdateListener(this.publish)
    this.releaseMedia = () => media.removeUpdateListener(this.publish)
    await this.selectAudio(resource)
    // Set only after the audio track is selected, as commands are accepted from here on.
    resource.ready = true
    this.publish()
  }

  private async selectAudio(resource: CastResource): Promise<void> {
    this.requireResource(resource)
    const { media, request } = resource
    if (request.audioTrack) await selectDub(media, request.audioTrack)
    this.requireResource(resource)
  }
}

/** Why the device no longer plays the loaded media. Media that has ended is unloaded without an interruption. */
function findInterruption(
  session: CastSession,
  { ready, media }: CastResource,
): CastSnapshot['error'] {
  const current = session.getMediaSession()
  if (!ready || current === media) return undefined
  if (current) return 'taken'
  // The device has dropped the media: expected if it was idle, but a failure if it was still in
  // use.
  return media?.playerState === 'IDLE' ? undefined : 'media'
}

function durationOf(media: CastMedia | null | undefined): number {
  return finiteOrZero(media?.media?.duration)
}

/**
 * Missing, NaN and infinite values become 0, which for a duration means unknown.
 */
function finiteOrZero(value: number | null | undefined): number {
  return Number.isFinite(value) ? (value as number) : 0
}
