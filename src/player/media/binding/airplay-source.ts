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
 * Media Source streams can't be sent to AirPlay devices, so the element also gets the stream's URL. Returns a cleanup
 * function.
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
      // The AirPlay device fetches the stream itself.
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
