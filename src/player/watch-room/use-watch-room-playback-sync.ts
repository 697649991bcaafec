import { focusManager } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { applyMediaCommand } from '../media/media-command'
import { subscribeMediaEvents } from '../media/media-events'
import { readMediaSnapshot, registerRequestedPosition } from '../media/media-snapshot'
import { getRemotePlayback } from '../media/remote-playbacks'
import { autoplay } from '../next-episode/autoplay'
import type { PlayerMediaSource } from '../shared/player-media'
import { isSamePlayerSelection } from '../shared/player-selection'
import { roomPosition } from './room-commands'
import { hasRoomEpisode, type RoomPlayer, readRoomMedia } from './room-player'
import type { WatchRemoteState } from './watch-party'

/** The state of the room that was followed last, and the film that has followed it. */
interface SyncedState {
  room: WatchRemoteState
  video: HTMLVideoElement
  source: PlayerMediaSource | null
  /** What a television plays in the video's place. */
  resourceId: string | null
  /** It has begun after the room, and plays on to the room's place. */
  isCatchingUp: boolean
}

/** How a film follows its room; null when it can't, for instance because the room has chosen none. */
export type RoomSyncState = 'loading' | 'catching-up' | 'in-sync' | 'blocked' | null

/** In seconds. A viewer who is nearer to the room's place than this isn't moved: every jump stops the whole room. */
const driftTolerance = 0.5
/** In seconds. No late start takes so long: who is behind a playing room by more than this has slept. */
const maxCatchUpSeconds = 3
/** In seconds before the end. A stream that is moved to the end itself waits for ever: there is no picture. */
const endMargin = 0.2

/**
 * Keeps a video, or the television that plays it, in step with its room. Whenever one of them has changed, the film is
 * compared with where the room is by now: it goes there if it is too far away, and then plays or stands as the room does.
 * A film that begins a little after its room plays on to the room's place, and has the room wait for that: so nobody
 * misses anything.
 */
export function useWatchRoomPlaybackSync(player: RoomPlayer) {
  const { party, video, catalog, media, setPlaybackRate } = player
  const { currentSource: source, pendingSeekRef } = catalog
  const room = party?.pendingRemoteState ?? null
  const synced = useRef<SyncedState>(null)
  /** The video that the browser refused to play without a press by the viewer. */
  const blocked = useRef<Pick<SyncedState, 'video' | 'source'>>(null)
  const [syncState, setSyncState] = useState<RoomSyncState>(null)

  const isBlocked = () => blocked.current?.video === video && blocked.current?.source === source

  /** Whether a film that begins at `from`, or is there, plays on to its room's place instead of jumping there. */
  function canCatchUp(drift: number, ownTime: number): boolean {
    const last = synced.current
    if (!room?.playback_intent_playing || isBlocked()) return false
    // Who comes in when the film is well under way doesn't hold the others up.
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
    const here = readRoomMedia(player)
    const last = synced.current
    const isOtherEpisode = last && !isSamePlayerSelection(last.room.selection, room.selection)
    // The place kept from a longer film, in another dub, may lie behind this one's end: then the viewers are asked.
    const roomTime =
      isOtherEpisode && !remote ? roomPosition(room) : positionWithin(room, here?.duration)
    const ownTime = pendingSeekRef.current ?? here?.currentTime ?? 0
    const drift = roomTime - ownTime
    const hasDrifted = Math.abs(drift) >= driftTolerance
    const mayCatchUp = !remote && canCatchUp(drift, ownTime)
    if (!here) {
      if (hasDrifted && !mayCatchUp && !remote) pendingSeekRef.resumeAt(roomTime)
      return source && 'loading'
    }

    const resourceId = remote?.snapshot?.resourceId ?? null
    const next: SyncedState = { room, video, source, resourceId, isCatchingUp: false }
    const hasTimelineChanged = !last || !isSameTimeline(last, next)
    const isNew = last?.source !== source
    const keepsCatchingUp = !hasTimelineChanged && (last.isCatchingUp || !room.is_playing)
    next.isCatchingUp = mayCatchUp && (here.paused ? isNew : keepsCatchingUp)
    // Once for each standstill: the viewer may move their own video after that.
    const hasRoomPaused = !room.is_playing && last?.room.is_playing === true
    const wasSuspended = room.is_playing && !here.paused && !remote && drift > maxCatchUpSeconds
    const mustSeek =
      hasDrifted && !next.isCatchingUp && (hasTimelineChanged || hasRoomPaused || wasSuspended)
    if (remote) {
      const { is_playing: playing, playback_rate: playbackRate } = room
      const isUpToDate =
        last?.room.is_playing === playing && last.room.playback_rate === playbackRate
      if (mustSeek || hasTimelineChanged) {
        void applyMediaCommand(video, { position: roomTime, playing, playbackRate })
      } else if (!isUpToDate && !here.ended)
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
    // Played again after its end, the video would begin anew.
    else if (video.paused && !video.ended && !isBlocked()) void play(video)
  }

  const syncNow = useEffectEvent(sync)
  /** A film that the system has stopped, perhaps because its viewer looks at another app, stands until they are back. */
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

  /** Starts a video that stands although its room plays. Returns false when there is none. */
  function resumePlayback(): boolean {
    if (!room?.is_playing || !room.selection || !video) return false
    const { paused, ended, buffering } = readMediaSnapshot(video)
    if (!paused || ended || buffering) return false
    synced.current = null
    blocked.current = null
    // Who was away goes to the room's exact place.
    pendingSeekRef.resumeAt(positionWithin(room, readRoomMedia(player)?.duration))
    sync()
    return true
  }

  // Phones stop a video whose viewer turns to another app, and the room goes on without them.
  const resumeWhenVisible = useEffectEvent((isVisible: boolean) => {
    if (isVisible && !isBlocked()) resumePlayback()
  })
  useEffect(() => {
    if (isInRoom) return focusManager.subscribe((isVisible) => resumeWhenVisible(isVisible))
    return undefined
  }, [isInRoom])

  return { resumePlayback, syncState }
}

/** Where the room has got to in a film of this length: its clock runs on after the end. */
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
