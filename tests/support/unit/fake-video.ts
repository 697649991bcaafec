import { setMaxListeners } from 'node:events'
import { registerMediaBinding } from '@/player/media/media-bindings'
import type { MediaBinding, PlayerMediaSource } from '@/player/shared/player-media'

const upTo = (end: number | null, start = 0) => ({
  length: end === null ? 0 : 1,
  start: () => start,
  end: () => end ?? 0,
})

/** As much of a browser's video element as the player needs; what it does is the test's to say. */
export class FakeVideo extends EventTarget {
  currentTime = 0
  duration = Number.NaN
  paused = true
  ended = false
  seeking = false
  readyState = 0
  networkState = 0
  volume = 1
  muted = false
  playbackRate = 1
  defaultPlaybackRate = 1
  src = ''
  error: { code: number } | null = null
  seekableEnd: number | null = null
  /** How far the data has come. All of it is there unless a test says otherwise. */
  bufferedEnd: number | null = null
  bufferedStart = 0
  played = upTo(null)
  baseURI = 'https://vantik.example/anime/101'

  get seekable() {
    return upTo(this.seekableEnd)
  }
  get buffered() {
    return upTo(this.bufferedEnd ?? this.seekableEnd, this.bufferedStart)
  }
  async play() {
    this.paused = false
    this.emit('play')
  }
  pause() {
    if (this.paused) return
    this.paused = true
    this.emit('pause')
  }
  load() {}
  getAttribute() {
    return null
  }
  removeAttribute() {
    this.src = ''
  }
  emit(event: string) {
    this.dispatchEvent(new Event(event))
  }

  /** The file's head has come, and all of it can be reached. */
  loadMetadata(duration: number) {
    Object.assign(this, { duration, seekableEnd: duration, readyState: 4 })
    this.emit('loadedmetadata')
  }
  moveTo(time: number) {
    this.currentTime = time
    this.emit('timeupdate')
  }
}

/** Has the element play a source, with no place that it has yet to reach. */
export function bindVideo(fake: FakeVideo, sourceId: string, source: PlayerMediaSource) {
  const binding = { sourceId, source, getPosition: () => fake.currentTime }
  return registerMediaBinding(fake as unknown as HTMLVideoElement, binding as MediaBinding)
}

// Many events of one video are listened to under one signal.
setMaxListeners(0)

Object.assign(globalThis, {
  HTMLMediaElement: {
    NETWORK_LOADING: 2,
    HAVE_NOTHING: 0,
    HAVE_METADATA: 1,
    HAVE_CURRENT_DATA: 2,
    HAVE_FUTURE_DATA: 3,
  },
})
