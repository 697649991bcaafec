import { subscribeRemotePlayback } from './remote-playbacks'

/**
 * Has a film looked at whenever it may do something else, here or on a television: at these events of its element, and
 * whenever the television says anything. Returns what ends it.
 */
export function subscribeMediaEvents(
  video: HTMLVideoElement,
  events: readonly string[],
  onChange: () => void,
): () => void {
  const listening = new AbortController()
  const { signal } = listening
  for (const event of events) video.addEventListener(event, onChange, { signal })
  const unsubscribeRemote = subscribeRemotePlayback(video, onChange)
  return () => {
    listening.abort()
    unsubscribeRemote()
  }
}
