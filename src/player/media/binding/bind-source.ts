/*
 * Ties one media source to a video element until the first failure or a release, both of which
 * abort one shared signal. An mp4 goes straight to the element, while other formats wait for
 * hls.js and then for `playStream` to choose a player. Element errors, stall timeouts, stream
 * failures and failed dub switches meet in `fail`, which saves the position, ends the binding and
 * then reports. The position lives in `pendingSeekRef`, which belongs to the caller and outlasts
 * the binding, so the next one can resume from it.
 */
import type Hls from 'hls.js'
import { errorName } from '@/shared/api/errors/api-errors'
import type { PendingSeek } from '../../common/pending-seek'
import type { PlayerFailure } from '../../common/player-failure'
import type { MediaFailure, PlayerAudioTrack, PlayerMediaSource } from '../../common/player-media'
import { loadHls } from '../load-hls'
import { isMediaBindingCurrent, registerMediaBinding } from '../media-bindings'
import { playHlsStream, selectHlsAudioTrack } from './hls-stream'
import { detectStalls } from './stall-detection'

interface SourceBindingOptions {
  source: PlayerMediaSource
  sourceId: string
  pendingSeekRef: PendingSeek
  /** The selected dub. */
  getAudioTrack: () => PlayerAudioTrack | null
  onStateReset: () => void
  onFatalError: (failure: MediaFailure) => void
}

/** `MediaError.MEDIA_ERR_NETWORK` */
const networkErrorCode = 2

export interface BoundSource {
  /** Switches to the selected dub. */
  updateAudioTrack: () => void
  release: () => void
}

/** Plays a source in a video element until it fails or is released. */
export function bindSource(video: HTMLVideoElement, options: SourceBindingOptions): BoundSource {
  const { source, sourceId, pendingSeekRef, getAudioTrack, onFatalError } = options
  const binding = new AbortController()
  const { signal } = binding
  let stream: Hls | null = null

  const unregister = registerMediaBinding(video, {
    sourceId,
    source,
    getAudioTrack,
    // With `??`, a pending seek to 0 still counts as pending.
    getPosition: () => pendingSeekRef.current ?? video.currentTime,
    restorePosition: pendingSeekRef.resumeAt,
    acceptPosition: pendingSeekRef.applied,
  })

  function end(): void {
    binding.abort()
    unregister()
  }

  function fail(failure: PlayerFailure): void {
    if (signal.aborted || !isMediaBindingCurrent(video, sourceId, source.src)) return
    // Before the metadata is there, `currentTime` says nothing about the viewer's position, so an
    // earlier pending seek is left untouched.
    const hasPosition = video.readyState >= HTMLMediaElement.HAVE_METADATA && video.currentTime >= 0
    // A retry continues from here.
    if (hasPosition) pendingSeekRef.restore(video.currentTime)
    video.pause()
    // Comes before the report, so that further failures find the signal aborted and `onFatalError`
    // runs at most once per binding.
    end()
    onFatalError({ sourceId, source, failure })
  }

  function failWithMediaError(code: number): void {
    const { networkState, readyState } = video
    const { format } = source
    console.error('Player media error', code)
    fail({ stage: 'media_binding', kind: 'native', code, format, networkState, readyState })
  }

  function failToInitialize(error: unknown): void {
    if (signal.aborted) return
    console.error('Player media initialization failed', errorName(error))
    fail({ stage: 'media_binding', kind: 'initialization' })
  }

  function selectAudioTrack(hls: Hls): void {
    const track = getAudioTrack()
    // Searching an empty list would throw, and the catch below would end the whole stream for it.
    if (!track || hls.audioTracks.length === 0) return
    try {
      selectHlsAudioTrack(hls, track)
    } catch (error) {
      console.error('Player audio selection failed', errorName(error))
      fail({ stage: 'media_audio', kind: 'audio_selection' })
    }
  }

  /** Natively played HLS isn't watched: the browser doesn't report slow downloads of it. */
  function watchForStalls(hls: Hls | null): void {
    // A signal that is already aborted fires no further event, so the interval started by
    // `detectStalls` would never be cleared.
    if (signal.aborted) return
    detectStalls(video, {
      stream: hls,
      signal,
      onServerTimeout: () => failWithMediaError(networkErrorCode),
    })
  }

  function playFile(): void {
    video.src = source.src
    video.load()
  }

  function playStream(Library: typeof Hls): void {
    if (signal.aborted) return
    if (Library.isSupported()) {
      stream = playHlsStream(Library, {
        video,
        source,
        signal,
        onAudioTracks: selectAudioTrack,
        onFailure: fail,
        startPosition: pendingSeekRef.current,
      })
      watchForStalls(stream)
    } else if (!source.hls && video.canPlayType('application/vnd.apple.mpegurl')) playFile()
    else {
      console.error('Selected media format is unsupported')
      fail({ stage: 'media_binding', kind: 'unsupported_format' })
    }
  }

  options.onStateReset()
  video.pause()
  video.addEventListener('error', () => video.error && failWithMediaError(video.error.code), {
    signal,
  })
  // Safari reloads a video that was still loading when the viewer left its page, once they navigate back.
  let lastPosition = 0
  // When `emptied` arrives, the element is already back at 0, so the position must be noted
  // beforehand. Each binding starts with 0, so its own first load restores nothing.
  video.addEventListener('timeupdate', () => (lastPosition = video.currentTime), { signal })
  video.addEventListener(
    'emptied',
    () => lastPosition > 0 && pendingSeekRef.restore(lastPosition),
    { signal },
  )
  if (source.format === 'mp4') {
    playFile()
    watchForStalls(null)
  } else loadHls().then(playStream).catch(failToInitialize)

  return {
    updateAudioTrack() {
      if (stream && !signal.aborted) selectAudioTrack(stream)
    },
    release() {
      // Has to come first: it removes the listeners, so the `emptied` event caused by `load()`
      // below can't restore a position.
      end()
      video.pause()
      video.removeAttribute('src')
      // Removing the attribute alone keeps the old media loaded. This call makes the element let
      // go of it.
      video.load()
    },
  }
}
