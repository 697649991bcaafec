import { subscribeRemotePlayback } from './remote-playbacks'

/**
 * Has a film looked at whenever it may do something else, here or on a television: at these events of its element, and
 * whenever the television says anything. Returns what ends it.
 */
export function subscribeMediaEvents(
  video: HTMLVideoElement,
  events: readonly string[],
  look: () => void,
): () => void {
  const listening = new AbortController()
  const { signal } = listening
  for (const event of events) video.addEventListener(event, look, { signal })
  const leaveTelevision = subscribeRemotePlayback(video, look)
  return () => {
    listening.abort()
    leaveTelevision()
  }
}
