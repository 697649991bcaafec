import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { PlayerSelection } from '@/shared/contracts/player-catalog.contract'
import { isSamePlayerSelection } from '../episodes/player-selection'
import type { RoomPlayer } from './room-player'

/** Two devices of one viewer may contradict each other. They don't do so faster than this, in milliseconds. */
const repeatsAfter = 2000

interface BufferingReport {
  isWaiting: boolean
  selection: PlayerSelection
  at: number
}

/** Tells the room when this player has to wait, so that the others wait with it. */
export function useBufferingReport({ party, video, catalog, media }: RoomPlayer): void {
  const room = party?.pendingRemoteState
  const isStalled = useStall(party ? video : null)
  const hasFailed = media.videoError || catalog.sourcesError || media.resumeProblem !== null
  const isLoading = catalog.currentSource !== null && media.duration === 0
  const cannotPlay = isStalled || media.isBuffering || isLoading || hasFailed
  const isWaiting = catalog.loadingSources || (room?.playback_intent_playing === true && cannotPlay)
  const last = useRef<BufferingReport>(null)

  /** Returns after how long to look again, if the room has to be told once more. */
  const report = useEffectEvent((): number | undefined => {
    if (!party || !room?.selection || catalog.roomSourceStatus !== null) return
    if (isWaiting === room.buffering_user_ids.includes(party.currentUserId)) return
    const { selection } = room
    const now = performance.now()
    const said = last.current
    const isRepeated =
      said?.isWaiting === isWaiting && isSamePlayerSelection(said.selection, selection)
    if (isRepeated && now < said.at + repeatsAfter) return said.at + repeatsAfter - now
    const isTaken = party.onPlaybackCommand({
      ...{ type: 'buffering', selection, is_buffering: isWaiting },
    })
    if (isTaken) last.current = { isWaiting, selection, at: now }
    return undefined
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: every state of the room may want an answer
  useEffect(() => {
    const wait = report()
    if (wait === undefined) return
    const timer = setTimeout(() => report(), wait)
    return () => clearTimeout(timer)
  }, [room, isWaiting, catalog.roomSourceStatus])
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
