import { subscribeRemotePlayback } from './remote-playbacks'

/** Subscribes to the element's media events and to updates of the cast device. Returns a function that unsubscribes. */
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
