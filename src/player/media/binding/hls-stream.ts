import type Hls from 'hls.js'
import { onlyOne } from '../../shared/arrays'
import type { PlayerFailure } from '../../shared/player-failure'
import type { PlayerAudioTrack, PlayerMediaSource } from '../../shared/player-media'
import { attachAirPlaySource } from './airplay-source'

interface HlsStreamOptions {
  video: HTMLVideoElement
  source: PlayerMediaSource
  /** Where the viewer will go on, so that nothing before it is loaded. */
  startPosition: number | null
  /** Ends the stream. */
  signal: AbortSignal
  /** The stream's dubs are known, for the first time or anew. */
  onAudioTracks: (hls: Hls) => void
  onFailure: (failure: PlayerFailure) => void
}

/**
 * What the next stream counts on at its start, in bits a second. A third of what the last one has measured: its first
 * piece is then there in a third of the time that it plays, and the second one is as good as the line allows.
 */
let initialBandwidth = 1_000_000

/** A film that has begun looks so often whether a line that answers nothing is back. */
const networkRetryMs = 2000

/** Lets the HLS library play a stream in a video element. */
export function playHlsStream(Library: typeof Hls, options: HlsStreamOptions): Hls {
  const { video, source, signal, onAudioTracks, onFailure } = options
  const { Events } = Library
  const level = source.hls?.level
  const hls = new Library({
    startLevel: level ?? -1,
    startPosition: options.startPosition ?? -1,
    // Else it loads a first piece only to measure the line, and throws it away.
    testBandwidth: false,
    // Else it begins with the quality that the list names first, however poor or heavy that is.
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
