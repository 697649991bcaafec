/*
 * Serves a script that puts a simulated cast device into a page. It installs the SDK's globals,
 * announces them through the page's callback and exposes castReceiver for control from outside.
 * The page requests a session, loads media into it and sends commands to the resulting Media,
 * which plays nothing and works out its position from the clock. Commands notify the listeners of
 * the media, while a timer reports progress to the controllers and detects the end. All parts
 * share the one session object.
 */
import { Hono } from 'hono'
import type {
  CastMedia,
  CastMediaInfo,
  CastSdk,
  CastSdkLoadRequest,
  CastSeekRequest,
  CastWindow,
} from '@/player/cast/web/cast-sdk'

/**
 * Mocks a Google Cast device, with as much of Google's sender SDK as the client uses. Pages get this function as source
 * text, so it can't refer to anything outside itself.
 */
export function installCastDevice(page: CastWindow) {
  type DoneCallback = () => void
  type ErrorCallback = (error: unknown) => void
  // In seconds, and the same for whatever is loaded.
  const videoDuration = 100
  const wait = (milliseconds: number) =>
    new Promise<void>((resolve) => setTimeout(resolve, milliseconds))

  // Ignores event types, since each emitter here dispatches just one kind of event.
  class Emitter {
    private readonly listeners = new Set<(event: never) => void>()
    addEventListener(_type: string, listener: (event: never) => void): void {
      this.listeners.add(listener)
    }
    removeEventListener(_type: string, listener: (event: never) => void): void {
      this.listeners.delete(listener)
    }
    dispatch(event: object): void {
      // Goes over a copy, so a listener added during the dispatch isn't called until the next one.
      for (const listener of [...this.listeners]) listener(event as never)
    }
  }

  class Media implements CastMedia {
    readonly media: CastMediaInfo
    readonly playbackRate: number
    /**
     * Loading alone doesn't start playback: the position stands still until a command or takeOver
     * turns the state to playing.
     */
    playerState = 'PAUSED'
    idleReason: string | null = null
    activeTrackIds: number[] = []
    /**
     * The position at the moment in `since`, not the current one. The two have to change together.
     */
    private position: number
    private since = performance.now()
    private readonly listeners = new Set<DoneCallback>()

    constructor({ media, currentTime = 0, playbackRate = 1 }: CastSdkLoadRequest) {
      this.media = media
      this.position = currentTime
      this.playbackRate = playbackRate
    }
    /**
     * Media that started at 10 and has played for 4 seconds at a rate of 1.5 is at 16. The cap
     * makes the end exactly equal to the duration, which the timer relies on.
     */
    getEstimatedTime(): number {
      const elapsed = this.playerState === 'PLAYING' ? (performance.now() - this.since) / 1000 : 0
      return Math.min(this.position + elapsed * this.playbackRate, videoDuration)
    }
    addUpdateListener(listener: DoneCallback): void {
      this.listeners.add(listener)
    }
    removeUpdateListener(listener: DoneCallback): void {
      this.listeners.delete(listener)
    }
    /**
     * The default position is worked out before the assignment, from the old state and time. That
     * way a pause keeps the time reached, and playback continues from there.
     */
    turn(playerState: string, position = this.getEstimatedTime()): void {
      Object.assign(this, { playerState, position, since: performance.now() })
      for (const listener of [...this.listeners]) listener()
    }
    end(idleReason: string): void {
      // Set before the turn, so that the listeners it calls can already read the reason.
      this.idleReason = idleReason
      this.turn('IDLE', 0)
    }
    /** A device rejects commands for media that has ended. */
    private async respond(
      state: string,
      done: DoneCallback,
      fail: ErrorCallback,
      position?: number,
    ): Promise<void> {
      await wait(100)
      // Checked after the delay, so a command sent just before the end fails too.
      if (this.idleReason) {
        fail('invalid_parameter')
        return
      }
      // Play and pause pass no position, which makes turn use the current one.
      this.turn(state, position)
      done()
    }
    editTracksInfo(request: object, done: DoneCallback): void {
      // Fields of the request, such as activeTrackIds, replace those of the media at once, without
      // the delay of respond.
      Object.assign(this, request)
      done()
    }
    seek(
      { currentTime, resumeState }: CastSeekRequest,
      done: DoneCallback,
      fail: ErrorCallback,
    ): void {
      // Any other resume state, or none, leaves the media paused after the seek.
      const state = resumeState === 'PLAYBACK_START' ? 'PLAYING' : 'PAUSED'
      void this.respond(state, done, fail, currentTime)
    }
    play(_request: object, done: DoneCallback, fail: ErrorCallback): void {
      void this.respond('PLAYING', done, fail)
    }
    pause(_request: object, done: DoneCallback, fail: ErrorCallback): void {
      void this.respond('PAUSED', done, fail)
    }
    stop(_request: object, done: DoneCallback): void {
      // Takes effect immediately. The idle reason it sets makes later seek, play and pause
      // commands fail.
      this.end('CANCELLED')
      done()
    }
  }

  /** The audio tracks that an HLS playlist names. Its host may be a made-up one: the file is always on this site. */
  async function readTracks(address: string) {
    const { pathname } = new URL(address)
    // Only HLS playlists are fetched. For other files the empty text yields no tracks.
    const playlist = pathname.endsWith('.m3u8') ? await (await fetch(pathname)).text() : ''
    const lines = playlist.split('\n').filter((line) => line.includes('TYPE=AUDIO'))
    // Ids are places among the audio lines, counted from 0, not line numbers of the playlist.
    return lines.map((line, trackId) => ({
      trackId,
      type: 'AUDIO',
      name: line.match(/NAME="([^"]*)"/)?.[1] ?? null,
      language: line.match(/LANGUAGE="([^"]*)"/)?.[1] ?? null,
    }))
  }

  // Keeps each controller that the page creates, since the timer and takeOver have to notify all
  // of them.
  const controllers: Emitter[] = []
  class RemotePlayerController extends Emitter {
    constructor() {
      super()
      controllers.push(this)
    }
  }
  const sessions = new Emitter()
  const session = {
    state: 'NO_SESSION',
    media: null as Media | null,
    volume: 1,
    muted: false,
    getSessionState: () => session.state,
    getMediaSession: () => session.media,
    getVolume: () => session.volume,
    isMute: () => session.muted,
    async setVolume(volume: number) {
      session.volume = volume
    },
    async setMute(muted: boolean) {
      session.muted = muted
    },
    async loadMedia(request: CastSdkLoadRequest) {
      const { contentId } = request.media as CastMediaInfo & { contentId: string }
      const tracks = await readTracks(contentId)
      await wait(600)
      // Media keeps this same object, so the page finds the tracks under the media of the session.
      Object.assign(request.media, { tracks })
      // Each load creates a new Media, so update listeners of the previous one don't carry over.
      session.media = new Media(request)
    },
    endSession(stopCasting = true) {
      // Changed before the dispatch, so getCurrentSession already returns null when listeners run.
      // With stopCasting false, the media stays in the session.
      session.state = 'SESSION_ENDED'
      if (stopCasting) session.media = null
      sessions.dispatch({ session, sessionState: session.state })
    },
  }
  /** A second phone casts a video of its own. */
  function takeOver(): void {
    // This media has no contentId, unlike what loadMedia receives. The page has no listener on it
    // yet, so the controllers have to report the change.
    session.media = new Media({ media: {} })
    session.media.turn('PLAYING')
    for (const controller of controllers) controller.dispatch({})
  }
  // The context is the sessions emitter itself with more methods, so listeners that the page adds
  // to it receive what endSession dispatches.
  const context = Object.assign(sessions, {
    setOptions() {},
    async requestSession() {
      await wait(600)
      session.state = 'SESSION_STARTED'
    },
    getCurrentSession: () => (session.state === 'SESSION_STARTED' ? session : null),
  })
  setInterval(() => {
    const { media } = session
    if (media?.playerState !== 'PLAYING') return
    // Positions are only computed on request, so without this check playback would never end by
    // itself.
    if (media.getEstimatedTime() === videoDuration) media.end('FINISHED')
    else for (const controller of controllers) controller.dispatch({})
  }, 500)

  // Accepts no arguments of its own and sets no fields; instances hold only what the page assigns.
  class PlainObject {}
  const sdk: CastSdk = {
    cast: {
      framework: {
        CastContext: { getInstance: () => context },
        CastContextEventType: { SESSION_STATE_CHANGED: 'sessionstatechanged' },
        RemotePlayer: PlainObject,
        RemotePlayerController,
        RemotePlayerEventType: { ANY_CHANGE: 'anyChanged' },
      },
    },
    chrome: {
      cast: {
        AutoJoinPolicy: { PAGE_SCOPED: 'page_scoped' },
        ErrorCode: { CANCEL: 'cancel', RECEIVER_UNAVAILABLE: 'receiver_unavailable' },
        media: {
          DEFAULT_MEDIA_RECEIVER_APP_ID: 'default',
          MediaInfo: class {
            /**
             * loadMedia reads this address to look for audio tracks.
             */
            readonly contentId: string
            duration = videoDuration
            constructor(contentId: string) {
              this.contentId = contentId
            }
          },
          LoadRequest: class {
            readonly media: CastMediaInfo
            constructor(media: CastMediaInfo) {
              this.media = media
            }
          },
          EditTracksInfoRequest: class {
            readonly activeTrackIds: number[]
            constructor(activeTrackIds: number[]) {
              this.activeTrackIds = activeTrackIds
            }
          },
          GenericMediaMetadata: PlainObject,
          SeekRequest: PlainObject,
          PlayRequest: PlainObject,
          PauseRequest: PlainObject,
          StopRequest: PlainObject,
        },
      },
    },
  }
  const castReceiver = { context, session, takeOver }
  // The globals have to be in place before the callback below, which tells the page that it can
  // use them.
  Object.assign(page, sdk, { castReceiver })
  page.__onGCastApiAvailable?.(true)
  return castReceiver
}

/**
 * The template inserts the function's source text, and the parentheses make it an expression that
 * runs at once with the page's window.
 */
export const castSdkScript = new Hono().get('/cast/sender.js', (http) =>
  http.body(`(${installCastDevice})(window)`, 200, { 'Content-Type': 'text/javascript' }),
)
