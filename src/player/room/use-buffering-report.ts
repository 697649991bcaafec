import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { PlayerSelection } from '@/shared/contracts/player-catalog.contract'
import { isSamePlayerSelection } from '../terms/player-selection'
import type { RoomPlayer } from './room-player'
import type { WatchRemoteState } from './watch-party-config'

/** Two devices of one viewer may contradict each other. They don't do so faster than this, in milliseconds. */
const repeatsAfter = 2000

interface BufferingReport {
  isWaiting: boolean
  selection: PlayerSelection
  at: number
  /** What the room was like before. */
  toldTo: WatchRemoteState
  /** The room's state has agreed with it since. A report that the room refused is repeated at once. */
  isHeard: boolean
}

/** Tells the room when this player has to wait, so that the others wait with it. */
export function useBufferingReport({ party, video, catalog, media }: RoomPlayer): void {
  const room = party?.pendingRemoteState
  const stall = useStall(party ? video : null)
  const hasFailed = media.videoError || catalog.sourcesError || media.resumeProblem !== null
  const isLoading = catalog.currentSource !== null && media.duration === 0
  const cannotPlay = stall.isStalled || media.isBuffering || isLoading || hasFailed
  const isWaiting = catalog.loadingSources || (room?.playback_intent_playing === true && cannotPlay)
  const last = useRef<BufferingReport>(null)

  /** Returns after how long to look again, if the room has to be told once more. */
  const report = useEffectEvent((): number | undefined => {
    if (!party || !room?.selection || catalog.roomSourceStatus !== null) return
    // On its way to the room's place a video isn't ready yet, loaded or not.
    if (!isWaiting && video?.seeking) return
    const { selection } = room
    const said = last.current
    const isSaid = said?.isWaiting === isWaiting && isSamePlayerSelection(said.selection, selection)
    const isKnown = isWaiting === room.buffering_user_ids.includes(party.currentUserId)
    if (isSaid && isKnown) said.isHeard = true
    if (isKnown || (isSaid && said.toldTo === room)) return
    const now = performance.now()
    const rest = isSaid && said.isHeard ? said.at + repeatsAfter - now : 0
    if (rest > 0) return rest
    const isTaken = party.onPlaybackCommand({
      type: 'buffering',
      selection,
      is_buffering: isWaiting,
    })
    if (isTaken) last.current = { isWaiting, selection, at: now, toldTo: room, isHeard: false }
    return undefined
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: every state of the room may want an answer
  useEffect(() => {
    const wait = report()
    if (wait === undefined) return
    const timer = setTimeout(() => report(), wait)
    return () => clearTimeout(timer)
  }, [room, isWaiting, stall, catalog.roomSourceStatus])
}

/**
 * Whether the video lacks the data to go on. The room stops it meanwhile, and a video that stands doesn't
 * count as buffering: without this the room would start and stop in turns. Every change is a record of its own.
 */
function useStall(video: HTMLVideoElement | null): { isStalled: boolean } {
  const [stall, setStall] = useState({ isStalled: false })
  useEffect(() => {
    if (!video) return
    const listening = new AbortController()
    const { signal } = listening
    const listen = (events: readonly string[], isStalled: boolean) => {
      for (const event of events) {
        video.addEventListener(event, () => setStall({ isStalled }), { signal })
      }
    }
    listen(['waiting', 'seeking'], true)
    listen(['canplay', 'playing', 'seeked', 'emptied'], false)
    return () => {
      listening.abort()
      setStall({ isStalled: false })
    }
  }, [video])
  return stall
}
