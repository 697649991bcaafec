import { useEffect, useEffectEvent, useState } from 'react'
import type { RoomPlayer } from './room-player'

/** Tells the room when this player has to wait, so that the others wait with it. */
export function useBufferingReport({ party, video, catalog, media }: RoomPlayer): void {
  const room = party?.pendingRemoteState
  const isStalled = useStall(party ? video : null)
  const hasFailed = media.videoError || catalog.sourcesError || media.resumeProblem !== null
  const isLoading = catalog.currentSource !== null && media.duration === 0
  const cannotPlay = isStalled || media.isBuffering || isLoading || hasFailed
  const isWaiting = catalog.loadingSources || (room?.playback_intent_playing === true && cannotPlay)

  const report = useEffectEvent(() => {
    if (!party || !room?.selection || catalog.roomSourceStatus !== null) return
    if (isWaiting === room.buffering_user_ids.includes(party.currentUserId)) return
    party.onPlaybackCommand({
      type: 'buffering',
      selection: room.selection,
      is_buffering: isWaiting,
    })
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: every state of the room may want an answer
  useEffect(() => report(), [room, isWaiting, catalog.roomSourceStatus])
}

/**
 * Whether the video lacks the data to go on. The room stops it meanwhile, and a video that stands doesn't
 * count as buffering: without this the room would start and stop in turns.
 */
function useStall(video: HTMLVideoElement | null): boolean {
  const [isStalled, setStalled] = useState(false)
  useEffect(() => {
    if (!video) return
    const listening = new AbortController()
    const { signal } = listening
    const listen = (events: readonly string[], isStalled: boolean) => {
      for (const event of events) {
        video.addEventListener(event, () => setStalled(isStalled), { signal })
      }
    }
    listen(['waiting', 'seeking'], true)
    listen(['canplay', 'playing', 'seeked', 'emptied'], false)
    return () => {
      listening.abort()
      setStalled(false)
    }
  }, [video])
  return isStalled
}
