/** The part of the Google Cast sender SDK that the player uses, with the SDK's own names. */
export interface CastSdk {
  cast: {
    framework: {
      CastContext: { getInstance(): CastContext }
      CastContextEventType: { SESSION_STATE_CHANGED: string }
      /**
       * Typed as a bare object because it is only handed to the controller, whose events are what
       * the player uses.
       */
      RemotePlayer: new () => object
      RemotePlayerController: new (player: object) => Emitter
      RemotePlayerEventType: { ANY_CHANGE: string }
    }
  }
  chrome: {
    cast: {
      AutoJoinPolicy: { PAGE_SCOPED: string }
      ErrorCode: { CANCEL: string; RECEIVER_UNAVAILABLE: string }
      media: {
        DEFAULT_MEDIA_RECEIVER_APP_ID: string
        GenericMediaMetadata: new () => { title?: string }
        MediaInfo: new (address: string, contentType: string) => CastMediaInfo
        LoadRequest: new (media: CastMediaInfo) => CastSdkLoadRequest
        /**
         * Takes the complete new set of active tracks, not a change to the current one.
         */
        EditTracksInfoRequest: new (activeTrackIds: number[]) => object
        SeekRequest: new () => CastSeekRequest
        PlayRequest: new () => object
        PauseRequest: new () => object
        StopRequest: new () => object
      }
    }
  }
}

/**
 * Listeners are removed by identity, so both methods must get the same function reference.
 */
interface Emitter<Event = unknown> {
  addEventListener(type: string, listener: (event: Event) => void): void
  removeEventListener(type: string, listener: (event: Event) => void): void
}

export interface SessionStateEvent {
  session: CastSession
  sessionState: string
}

export interface CastContext extends Emitter<SessionStateEvent> {
  setOptions(options: {
    receiverApplicationId: string
    autoJoinPolicy: string
    resumeSavedSession: boolean
  }): void
  /**
   * Opens the browser's device picker, which needs a user gesture. The resolved value isn't the
   * session: read `getCurrentSession` afterwards.
   */
  requestSession(): Promise<unknown>
  getCurrentSession(): CastSession | null
}

export interface CastSession {
  getSessionState(): string
  /**
   * Null while nothing is loaded. The media may belong to another sender, so check its custom data
   * before controlling it.
   */
  getMediaSession(): CastMedia | null
  loadMedia(request: CastSdkLoadRequest): Promise<unknown>
  getVolume(): number
  isMute(): boolean
  setVolume(volume: number): Promise<unknown>
  setMute(muted: boolean): Promise<unknown>
  /**
   * With true, the receiver app stops for all senders; with false, only this one leaves.
   */
  endSession(stopCasting: boolean): void
}

export interface CastMediaInfo {
  duration?: number | null
  streamType?: string
  metadata?: object
  tracks?: CastTrack[] | null
  /** Set by whichever sender has loaded the media. */
  customData?: object | null
}

interface CastTrack {
  trackId: number
  type: string
  name?: string | null
  language?: string | null
}

export interface CastSdkLoadRequest {
  media: CastMediaInfo
  autoplay?: boolean
  currentTime?: number
  playbackRate?: number
}

export interface CastSeekRequest {
  currentTime?: number
  resumeState?: string
}

/**
 * The outcome arrives only through the two callbacks, which is why `castCall` wraps these commands
 * in a promise.
 */
type Command<Request = object> = (
  request: Request,
  onSuccess: () => void,
  onError: (error: unknown) => void,
) => void

/** A media session on the cast device. */
export interface CastMedia {
  media: CastMediaInfo | null
  playerState: string
  /**
   * Tells why the media is idle: `FINISHED` is read as the end of the video, `ERROR` as a media
   * failure.
   */
  idleReason: string | null
  playbackRate: number
  activeTrackIds: number[] | null
  /**
   * Extrapolated from the last position that the device has reported, so it moves on between
   * updates.
   */
  getEstimatedTime(): number
  addUpdateListener(listener: () => void): void
  removeUpdateListener(listener: () => void): void
  editTracksInfo: Command
  seek: Command<CastSeekRequest>
  play: Command
  pause: Command
  stop: Command
}

/** The window before and after the SDK has loaded. */
export type CastWindow = Partial<CastSdk> & {
  /**
   * The SDK's script calls this global when it has loaded, so it must be set before the script is
   * added.
   */
  __onGCastApiAvailable?: (isAvailable: boolean) => void
}

/**
 * Only changes the type. Nothing is checked at runtime, and the SDK's globals may still be
 * missing.
 */
export const castWindow = () => window as unknown as CastWindow

/** Call only after `loadCastSdk` has resolved with true. */
export const castSdk = () => castWindow() as CastSdk
