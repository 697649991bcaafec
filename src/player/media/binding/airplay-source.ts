import type Hls from 'hls.js'

type WirelessVideo = HTMLVideoElement & {
  webkitCurrentPlaybackTargetIsWireless: boolean
  webkitShowPlaybackTargetPicker: () => void
}

export const supportsAirPlay = (video: HTMLVideoElement): video is WirelessVideo =>
  'webkitShowPlaybackTargetPicker' in video

export const isAirPlayActive = (video: HTMLVideoElement): boolean =>
  supportsAirPlay(video) && video.webkitCurrentPlaybackTargetIsWireless

/**
 * What the HLS library feeds into an element can't be sent to another device, so the element gets the stream's
 * address as well. Returns what takes that back.
 */
export function attachAirPlaySource(hls: Hls, video: HTMLVideoElement, url: string): () => void {
  if (!supportsAirPlay(video)) return () => {}
  const { disableRemotePlayback } = video
  const listening = new AbortController()
  const source = document.createElement('source')
  source.src = url
  source.type = 'application/vnd.apple.mpegurl'

  hls.on('hlsMediaAttached' as typeof Hls.Events.MEDIA_ATTACHED, () => {
    video.append(source)
    video.disableRemotePlayback = false
  })
  video.addEventListener(
    'webkitcurrentplaybacktargetiswirelesschanged',
    () => {
      // The device fetches the stream itself.
      if (isAirPlayActive(video)) hls.stopLoad()
      else hls.startLoad()
    },
    { signal: listening.signal },
  )
  return () => {
    listening.abort()
    source.remove()
    video.disableRemotePlayback = disableRemotePlayback
  }
}
