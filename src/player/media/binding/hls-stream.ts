import type Hls from 'hls.js'
import { onlyOne } from '../../common/arrays'
import type { PlayerFailure } from '../../common/player-failure'
import type { PlayerAudioTrack, PlayerMediaSource } from '../../common/player-media'
import { attachAirPlaySource } from './airplay-source'

interface HlsStreamOptions {
  video: HTMLVideoElement
  source: PlayerMediaSource
  /** Where playback will start, so that nothing before it is loaded. */
  startPosition: number | null
  /** Ends the stream. */
  signal: AbortSignal
  /** Called whenever the stream's audio tracks have changed. */
  onAudioTracks: (hls: Hls) => void
  onFailure: (failure: PlayerFailure) => void
}

/**
 * The initial bandwidth estimate of the next stream, in bits per second: a third of the last measurement, so that the
 * first fragment arrives quickly. The second one already uses the measured bandwidth.
 */
let initialBandwidth = 1_000_000

/** How often a stream that has started retries while the network is down. */
const networkRetryMs = 2000

/** Plays a stream in a video element with hls.js. */
export function playHlsStream(Library: typeof Hls, options: HlsStreamOptions): Hls {
  const { video, source, signal, onAudioTracks, onFailure } = options
  const { Events } = Library
  const level = source.hls?.level
  const hls = new Library({
    startLevel: level ?? -1,
    startPosition: options.startPosition ?? -1,
    // Otherwise hls.js loads a first fragment only to measure the bandwidth.
    testBandwidth: false,
    // Otherwise hls.js starts with the first quality of the manifest, whatever its bitrate.
    abrEwmaDefaultEstimate: initialBandwidth,
  })
  const detachAirPlay = attachAirPlaySource(hls, video, source.src)
  signal.addEventListener('abort', () => {
    const hasMeasured = hls.bandwidthEstimate !== hls.abrEwmaDefaultEstimate
    if (hasMeasured) initialBandwidth = hls.bandwidthEstimate / 3
    hls.destroy()
    detachAirPlay()
  })
  if (level !== undefined) {
    hls.on(Events.MANIFEST_PARSED, () => {
      hls.currentLevel = level
    })
    hls.on(Events.AUDIO_TRACKS_UPDATED, () => onAudioTracks(hls))
  }
  hls.on(Events.ERROR, (_event, { fatal, type, details, response, frag }) => {
    if (!fatal || signal.aborted) return
    const isNetworkFailure = /Load(Error|TimeOut)$/.test(details) && !response?.code
    if (isNetworkFailure && video.readyState >= HTMLMediaElement.HAVE_METADATA) {
      setTimeout(() => signal.aborted || hls.startLoad(), networkRetryMs)
      return
    }
    const fragment = ['fragment', frag?.sn, 'bytes', frag?.byteLength]
    console.error('Player HLS error', type, details, ...fragment)
    const status = response?.code || null
    onFailure({ stage: 'media_binding', kind: 'hls', type, details, status })
  })
  hls.attachMedia(video)
  if (!signal.aborted) hls.loadSource(source.src)
  return hls
}

type AudioTracks = Pick<Hls, 'audioTracks' | 'audioTrack'>

export function selectHlsAudioTrack(hls: AudioTracks, { name, language }: PlayerAudioTrack): void {
  const { audioTracks } = hls
  const matching = audioTracks.filter(
    (listed) => listed.name === name && (listed.lang ?? null) === language,
  )
  const track = onlyOne(matching)
  if (!track) throw new Error('Выбранная озвучка недоступна в этом потоке')
  hls.audioTrack = audioTracks.indexOf(track)
}
