import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { PlayerSelection } from '@/shared/contracts/player-catalog.contract'
import { lacksBufferedData } from '../media/buffered-data'
import { isSamePlayerSelection } from '../shared/player-selection'
import type { RoomPlayer } from './room-player'
import type { RoomSyncState } from './use-watch-room-playback-sync'
import type { WatchRemoteState } from './watch-party'

/** How long the same report waits until it is sent again, in milliseconds. */
const repeatDelayMs = 2000
/** How often a film is looked at, in milliseconds. */
const checkIntervalMs = 250
/** With so much data ahead a film goes on, in seconds. */
const minBufferedSeconds = 2

/** What this player has told the room last. */
interface BufferingReport {
  isWaiting: boolean
  selection: PlayerSelection
  at: number
  /** The room's state at that time. Another one is the room's answer. */
  roomState: WatchRemoteState
  /** The room has taken it up: its state has agreed with the report at least once. */
  isAcknowledged: boolean
}

/**
 * Tells the room when this player has to wait for data, so that the others wait with it, and when it can go on.
 *
 * The room's state lists who is waiting. Whenever that list is wrong about this viewer, the room is told. If it stays
 * wrong although the room has answered, the room is told again:
 * - at once, when it never took up the report: it has refused it;
 * - after `repeatsAfter`, when it had: then a second device of the same viewer says the opposite, and the two may not
 *   contradict each other any faster.
 */
export function useBufferingReport(player: RoomPlayer, syncState: RoomSyncState): void {
  const { party, video, catalog, media } = player
  const room = party?.pendingRemoteState
  const stall = useStall(party ? video : null)
  const hasFailed = media.videoError || catalog.sourcesError || media.resumeProblem !== null
  const isLoading = catalog.currentSource !== null && media.duration === 0
  const isBehind = isLoading || syncState === 'loading' || syncState === 'catching-up'
  const cannotPlay = isBehind || stall.isStalled || media.isBuffering || hasFailed
  // The room doesn't wait for a viewer who has yet to press "play".
  const isAwaited = room?.playback_intent_playing === true && syncState !== 'blocked'
  const isWaiting = catalog.loadingSources || (isAwaited && cannotPlay)
  const last = useRef<BufferingReport>(null)

  /** Returns after how long to look again, if the room has to be told once more. */
  const report = useEffectEvent((): number | undefined => {
    if (!party || !room?.selection || catalog.roomSourceStatus !== null) return
    // On its way to the room's place a video isn't ready yet, loaded or not.
    if (!isWaiting && isAwaited && video?.seeking) return
    const { selection } = room
    const lastReport = last.current
    const isReported =
      lastReport?.isWaiting === isWaiting && isSamePlayerSelection(lastReport.selection, selection)
    const isRoomCorrect = isWaiting === room.buffering_user_ids.includes(party.currentUserId)
    if (isReported && isRoomCorrect) lastReport.isAcknowledged = true
    if (isRoomCorrect || (isReported && lastReport.roomState === room)) return
    const now = performance.now()
    const rest = isReported && lastReport.isAcknowledged ? lastReport.at + repeatDelayMs - now : 0
    if (rest > 0) return rest
    const isAccepted = party.onPlaybackCommand({
      type: 'buffering',
      selection,
      is_buffering: isWaiting,
    })
    if (isAccepted)
      last.current = { isWaiting, selection, at: now, roomState: room, isAcknowledged: false }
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
    let isStalled = false
    const setStalled = (next: boolean) => {
      isStalled = next
      setStall({ isStalled })
    }
    const listening = new AbortController()
    const { signal } = listening
    // On its way to another place a video waits also when all its data is there.
    video.addEventListener('waiting', () => setStalled(video.seeking || lacksBufferedData(video)), {
      signal,
    })
    video.addEventListener('seeking', () => setStalled(true), { signal })
    for (const event of ['canplay', 'playing', 'seeked', 'emptied']) {
      video.addEventListener(event, () => setStalled(false), { signal })
    }

    // Firefox says "waiting" only when a film has stood for a second or more, and nothing when it can go on after a
    // shorter want of data.
    let lastTime = video.currentTime
    const timer = setInterval(() => {
      const { currentTime, paused, ended, seeking, readyState } = video
      const hasStopped = currentTime === lastTime && !paused && !ended
      lastTime = currentTime
      if (seeking) return
      const isBufferLow = lacksBufferedData(video, minBufferedSeconds)
      const canGoOn = !isBufferLow && readyState >= HTMLMediaElement.HAVE_FUTURE_DATA
      if (isStalled ? canGoOn : isBufferLow && hasStopped) setStalled(!isStalled)
    }, checkIntervalMs)
    return () => {
      listening.abort()
      clearInterval(timer)
      setStalled(false)
    }
  }, [video])
  return stall
}
