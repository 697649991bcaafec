import { setMaxListeners } from 'node:events'
import type { MediaBinding, PlayerMediaSource } from '@/player/common/player-media'
import { registerMediaBinding } from '@/player/media/media-bindings'

const upTo = (end: number | null, start = 0) => ({
  length: end === null ? 0 : 1,
  start: () => start,
  end: () => end ?? 0,
})

/** The parts of a browser's video element that the player uses, controlled by the test. */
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
  /** The end of the buffered range. By default the whole video is buffered. */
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

  /** The metadata has loaded, and the whole video can be seeked. */
  loadMetadata(duration: number) {
    Object.assign(this, { duration, seekableEnd: duration, readyState: 4 })
    this.emit('loadedmetadata')
  }
  moveTo(time: number) {
    this.currentTime = time
    this.emit('timeupdate')
  }
}

/** Binds the element to a source, without a position to restore. */
export function bindVideo(fake: FakeVideo, sourceId: string, source: PlayerMediaSource) {
  const binding = { sourceId, source, getPosition: () => fake.currentTime }
  return registerMediaBinding(fake as unknown as HTMLVideoElement, binding as MediaBinding)
}

// One signal removes many listeners of the same video.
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
