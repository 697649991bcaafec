import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { PlayerSelection } from '@/shared/contracts/player-catalog.contract'
import { isSamePlayerSelection } from '../common/player-selection'
import { hasFutureData, lacksBufferedData } from '../media/buffered-data'
import type { RoomPlayer } from './room-player'
import type { RoomSyncState } from './use-watch-room-playback-sync'
import type { WatchRemoteState } from './watch-party'

/** Before the same report is repeated, in milliseconds. */
const repeatDelayMs = 2000
/** How often the buffer is checked, in milliseconds. */
const checkIntervalMs = 250
/** Playback resumes with this much buffered data, in seconds. */
const minBufferedSeconds = 2

/** The last report to the room. */
interface BufferingReport {
  isWaiting: boolean
  selection: PlayerSelection
  at: number
  /** The room's state at the time of the report. A different one is its response. */
  roomState: WatchRemoteState
  /** The room's state has matched the report at least once. */
  isAcknowledged: boolean
}

/**
 * Tells the room when this player is buffering, so that the others wait, and when it can continue.
 *
 * The room's state lists its buffering viewers. Whenever that list is wrong about this viewer, a report is sent. If
 * it is still wrong after the room's response, the report is repeated:
 * - immediately, if the room never applied it: then it was rejected;
 * - after `repeatDelayMs`, if it did: then a second device of the same viewer reports the opposite, and the two must
 *   not contradict each other any faster.
 */
export function useBufferingReport(player: RoomPlayer, syncState: RoomSyncState): void {
  const { party, video, catalog, media } = player
  const room = party?.pendingRemoteState
  const stall = useStall(party ? video : null)
  const hasFailed = media.videoError || catalog.sourcesError || media.resumeProblem !== null
  const isLoading = catalog.currentSource !== null && media.duration === 0
  const isBehind = isLoading || syncState === 'loading' || syncState === 'catching-up'
  const cannotPlay = isBehind || stall.isStalled || media.isBuffering || hasFailed
  // The room doesn't wait for a viewer whose browser blocks autoplay.
  const isAwaited = room?.playback_intent_playing === true && syncState !== 'blocked'
  const isWaiting = catalog.loadingSources || (isAwaited && cannotPlay)
  const last = useRef<BufferingReport>(null)

  /** Returns the delay before the next check if the room needs another report. */
  const report = useEffectEvent((): number | undefined => {
    if (!party || !room?.selection || catalog.roomSourceStatus !== null) return
    // A video that is seeking to the room's position isn't ready yet, even if it has loaded.
    if (!isWaiting && isAwaited && video?.seeking) return
    const { selection } = room
    const lastReport = last.current
    const isReported =
      lastReport?.isWaiting === isWaiting && isSamePlayerSelection(lastReport.selection, selection)
    const isRoomCorrect = isWaiting === room.buffering_user_ids.includes(party.currentUserId)
    if (isReported && isRoomCorrect) lastReport.isAcknowledged = true
    if (isRoomCorrect || (isReported && lastReport.roomState === room)) return
    const now = performance.now()
    const remaining =
      isReported && lastReport.isAcknowledged ? lastReport.at + repeatDelayMs - now : 0
    if (remaining > 0) return remaining
    const isAccepted = party.onPlaybackCommand({
      type: 'buffering',
      selection,
      is_buffering: isWaiting,
    })
    if (isAccepted)
      last.current = { isWaiting, selection, at: now, roomState: room, isAcknowledged: false }
    return undefined
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: every new room state may need a report
  useEffect(() => {
    const wait = report()
    if (wait === undefined) return
    const timer = setTimeout(() => report(), wait)
    return () => clearTimeout(timer)
  }, [room, isWaiting, stall, catalog.roomSourceStatus])
}

/**
 * Whether the video has stalled for lack of data. The room pauses it then, and a paused video doesn't count as
 * buffering, so without this the room would start and stop repeatedly. Each change creates a new object, which
 * triggers another report.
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
    // While seeking, a video waits even if its data is buffered.
    video.addEventListener('waiting', () => setStalled(video.seeking || lacksBufferedData(video)), {
      signal,
    })
    video.addEventListener('seeking', () => setStalled(true), { signal })
    for (const event of ['canplay', 'playing', 'seeked', 'emptied']) {
      video.addEventListener(event, () => setStalled(false), { signal })
    }

    // Firefox fires "waiting" only after a second or more without data, and no event when playback can resume
    // earlier.
    let lastTime = video.currentTime
    const timer = setInterval(() => {
      const { currentTime, paused, ended, seeking } = video
      const hasStopped = currentTime === lastTime && !paused && !ended
      lastTime = currentTime
      if (seeking) return
      const isBufferLow = lacksBufferedData(video, minBufferedSeconds)
      const canResume = !isBufferLow && hasFutureData(video)
      if (isStalled ? canResume : isBufferLow && hasStopped) setStalled(!isStalled)
    }, checkIntervalMs)
    return () => {
      listening.abort()
      clearInterval(timer)
      setStalled(false)
    }
  }, [video])
  return stall
}
