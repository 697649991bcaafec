import { focusManager } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { PlayerMediaSource } from '../common/player-media'
import { isSamePlayerSelection } from '../common/player-selection'
import { applyMediaCommand } from '../media/media-command'
import { subscribeMediaEvents } from '../media/media-events'
import { readMediaSnapshot, registerRequestedPosition } from '../media/media-snapshot'
import { getRemotePlayback } from '../media/remote-playbacks'
import { autoplay } from '../next-episode/autoplay'
import { roomPosition } from './room-commands'
import { hasRoomEpisode, type RoomPlayer, readRoomMedia } from './room-player'
import type { WatchRemoteState } from './watch-party'

/** The room state that was last applied, and the video that it was applied to. */
interface SyncedState {
  room: WatchRemoteState
  video: HTMLVideoElement
  source: PlayerMediaSource | null
  /** The source on a cast device, if there is one. */
  resourceId: string | null
  /** The video started after the room, and catches up by playing on. */
  isCatchingUp: boolean
}

/** How the video follows its room; null when it can't, for instance because the room has no episode. */
export type RoomSyncState = 'loading' | 'catching-up' | 'in-sync' | 'blocked' | null

/** In seconds. Smaller drift isn't corrected, because every seek makes the whole room wait. */
const driftTolerance = 0.5
/** In seconds. A late start takes less than this, so a larger drift means that the device was suspended. */
const maxCatchUpSeconds = 3
/** In seconds before the end. After a seek to the very end, a stream has no frame to show and waits forever. */
const endMargin = 0.2

/**
 * Keeps a video, or the cast device that plays it, in sync with its room. After every change of either, the drift
 * from the room's position is corrected by a seek if it is too large, and the video plays or pauses like the room. A
 * video that starts slightly late catches up by playing on while the room waits, so that the viewer misses nothing.
 */
export function useWatchRoomPlaybackSync(player: RoomPlayer) {
  const { party, video, catalog, media, setPlaybackRate } = player
  const { currentSource: source, pendingSeekRef } = catalog
  const room = party?.pendingRemoteState ?? null
  const synced = useRef<SyncedState>(null)
  /** The video whose start was blocked by the browser's autoplay policy. */
  const blocked = useRef<Pick<SyncedState, 'video' | 'source'>>(null)
  const [syncState, setSyncState] = useState<RoomSyncState>(null)

  const isBlocked = () => blocked.current?.video === video && blocked.current?.source === source

  /** Whether a video at `ownTime` catches up with the room by playing on instead of seeking. */
  function canCatchUp(drift: number, ownTime: number): boolean {
    const last = synced.current
    if (!room?.playback_intent_playing || isBlocked()) return false
    // A viewer who joins later doesn't make the others wait.
    if (!last && ownTime > 0) return false
    return drift > (last?.isCatchingUp ? 0 : driftTolerance) && drift < maxCatchUpSeconds
  }

  function syncPosition(): RoomSyncState {
    if (!room || !video) {
      synced.current = null
      return null
    }
    if (!hasRoomEpisode(player)) return null
    const remote = getRemotePlayback(video)
    const local = readRoomMedia(player)
    const last = synced.current
    const isOtherEpisode = last && !isSamePlayerSelection(last.room.selection, room.selection)
    // The position may be beyond the end of a shorter version in another dub. Then the viewers are asked, so it isn't
    // clamped.
    const roomTime =
      isOtherEpisode && !remote ? roomPosition(room) : positionWithin(room, local?.duration)
    const ownTime = pendingSeekRef.current ?? local?.currentTime ?? 0
    const drift = roomTime - ownTime
    const hasDrifted = Math.abs(drift) >= driftTolerance
    const mayCatchUp = !remote && canCatchUp(drift, ownTime)
    if (!local) {
      if (hasDrifted && !mayCatchUp && !remote) pendingSeekRef.resumeAt(roomTime)
      return source && 'loading'
    }

    const resourceId = remote?.snapshot?.resourceId ?? null
    const next: SyncedState = { room, video, source, resourceId, isCatchingUp: false }
    const hasTimelineChanged = !last || !isSameTimeline(last, next)
    const isNew = last?.source !== source
    const keepsCatchingUp = !hasTimelineChanged && (last.isCatchingUp || !room.is_playing)
    next.isCatchingUp = mayCatchUp && (local.paused ? isNew : keepsCatchingUp)
    // Once per pause: after that the viewer may seek their own video.
    const hasRoomPaused = !room.is_playing && last?.room.is_playing === true
    const wasSuspended = room.is_playing && !local.paused && !remote && drift > maxCatchUpSeconds
    const mustSeek =
      hasDrifted && !next.isCatchingUp && (hasTimelineChanged || hasRoomPaused || wasSuspended)
    if (remote) {
      const { is_playing: playing, playback_rate: playbackRate } = room
      const isUpToDate =
        last?.room.is_playing === playing && last.room.playback_rate === playbackRate
      if (mustSeek || hasTimelineChanged) {
        void applyMediaCommand(video, { position: roomTime, playing, playbackRate })
      } else if (!isUpToDate && !local.ended)
        void applyMediaCommand(video, { playing, playbackRate })
    } else {
      if (mustSeek) pendingSeekRef.resumeAt(roomTime)
      if (!media.applyPendingSeek()) return null
    }
    synced.current = next
    setPlaybackRate(room.playback_rate)
    return next.isCatchingUp ? 'catching-up' : 'in-sync'
  }

  async function play(element: HTMLVideoElement): Promise<void> {
    const isAllowed = await autoplay(element)
    blocked.current = isAllowed ? null : { video: element, source }
    if (!isAllowed) setSyncState('blocked')
  }

  function sync(): void {
    const next = syncPosition()
    media.refresh()
    setSyncState(isBlocked() ? 'blocked' : next)
    if (!next || next === 'loading' || !video || getRemotePlayback(video)) return
    if (!room?.is_playing && next !== 'catching-up') video.pause()
    // Playing an ended video would restart it.
    else if (video.paused && !video.ended && !isBlocked()) void play(video)
  }

  const syncNow = useEffectEvent(sync)
  /**
   * A video that was paused by the system, for instance because the viewer uses another app, stays paused until they
   * return.
   */
  const syncWhileActive = useEffectEvent(() => {
    if (!video?.paused || !room?.is_playing) sync()
  })
  const { duration } = media
  const isInRoom = party !== undefined
  const requestedPosition = useEffectEvent(() => party?.getRequestedPosition() ?? null)
  useEffect(() => {
    if (!isInRoom || !video) return
    return registerRequestedPosition(video, () => requestedPosition())
  }, [isInRoom, video])
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of them may let the video catch up
  useEffect(() => {
    if (isInRoom) syncNow()
  }, [isInRoom, room, video, source, duration])
  useEffect(() => {
    if (!isInRoom || !video) return
    const unsubscribeReady = subscribeMediaEvents(video, ['canplay'], () => syncNow())
    const unsubscribeProgress = subscribeMediaEvents(video, ['timeupdate', 'pause'], () =>
      syncWhileActive(),
    )
    return () => {
      unsubscribeReady()
      unsubscribeProgress()
    }
  }, [isInRoom, video])

  /** Starts a video that is paused although its room plays. Returns false when there is nothing to start. */
  function resumePlayback(): boolean {
    // The browser allows playback once the viewer has pressed something.
    blocked.current = null
    if (!room?.is_playing || !room.selection || !video) return false
    const { paused, ended, buffering } = readMediaSnapshot(video)
    if (!paused || ended || buffering) return false
    synced.current = null
    // Seeks to the room's exact position after an absence.
    pendingSeekRef.resumeAt(positionWithin(room, readRoomMedia(player)?.duration))
    sync()
    return true
  }

  // Phones pause the video when the viewer switches to another app, and the room plays on.
  const resumeWhenVisible = useEffectEvent((isVisible: boolean) => {
    if (isVisible && !isBlocked()) resumePlayback()
  })
  useEffect(() => {
    if (isInRoom) return focusManager.subscribe((isVisible) => resumeWhenVisible(isVisible))
    return undefined
  }, [isInRoom])

  return { resumePlayback, syncState }
}

/** The room's position, limited to the video's duration: its clock runs on after the end. */
function positionWithin(room: WatchRemoteState, duration = Number.POSITIVE_INFINITY): number {
  return Math.min(roomPosition(room), duration - endMargin)
}

function isSameTimeline(one: SyncedState, other: SyncedState): boolean {
  return (
    one.video === other.video &&
    one.source === other.source &&
    one.resourceId === other.resourceId &&
    one.room.timeline_revision === other.room.timeline_revision
  )
}
