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
interface Followed {
  room: WatchRemoteState
  video: HTMLVideoElement
  source: PlayerMediaSource | null
  /** What a television plays in the video's place. */
  resourceId: string | null
  /** It has begun after the room, and plays on to the room's place. */
  isLate: boolean
}

/** How a film follows its room; null when it can't, for instance because the room has chosen none. */
export type RoomSyncState = 'loading' | 'late' | 'in-step' | 'refused' | null

/** In seconds. A viewer who is nearer to the room's place than this isn't moved: every jump stops the whole room. */
const tolerance = 0.5
/** In seconds. No late start takes so long: who is behind a playing room by more than this has slept. */
const farBehind = 3
/** In seconds before the end. A stream that is moved to the end itself waits for ever: there is no picture. */
const lastPicture = 0.2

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
  const followed = useRef<Followed>(null)
  /** The video that the browser refused to play without a press by the viewer. */
  const refused = useRef<Pick<Followed, 'video' | 'source'>>(null)
  const [followState, setFollowState] = useState<RoomSyncState>(null)

  const isRefused = () => refused.current?.video === video && refused.current?.source === source

  /** Whether a film that begins at `from`, or is there, plays on to its room's place instead of jumping there. */
  function mayPlayOn(late: number, from: number): boolean {
    const last = followed.current
    if (!room?.playback_intent_playing || isRefused()) return false
    // Who comes in when the film is well under way doesn't hold the others up.
    if (!last && from > 0) return false
    return late > (last?.isLate ? 0 : tolerance) && late < farBehind
  }

  function goToRoom(): RoomSyncState {
    if (!room || !video) {
      followed.current = null
      return null
    }
    if (!hasRoomEpisode(player)) return null
    const remote = getRemotePlayback(video)
    const here = readRoomMedia(player)
    const last = followed.current
    const isOtherFilm = last && !isSamePlayerSelection(last.room.selection, room.selection)
    // The place kept from a longer film, in another dub, may lie behind this one's end: then the viewers are asked.
    const place = isOtherFilm && !remote ? roomPosition(room) : placeIn(room, here?.duration)
    const from = pendingSeekRef.current ?? here?.currentTime ?? 0
    const late = place - from
    const isElsewhere = Math.abs(late) >= tolerance
    const isLittleLate = !remote && mayPlayOn(late, from)
    if (!here) {
      if (isElsewhere && !isLittleLate && !remote) pendingSeekRef.resumeAt(place)
      return source && 'loading'
    }

    const resourceId = remote?.snapshot?.resourceId ?? null
    const next: Followed = { room, video, source, resourceId, isLate: false }
    const hasJumped = !last || !isSameTimeline(last, next)
    const isNew = last?.source !== source
    const hasBegunLate = !hasJumped && (last.isLate || !room.is_playing)
    next.isLate = isLittleLate && (here.paused ? isNew : hasBegunLate)
    // Once for each standstill: the viewer may move their own video after that.
    const hasStopped = !room.is_playing && last?.room.is_playing === true
    const hasSlept = room.is_playing && !here.paused && !remote && late > farBehind
    const mustMove = isElsewhere && !next.isLate && (hasJumped || hasStopped || hasSlept)
    if (remote) {
      const { is_playing: playing, playback_rate: playbackRate } = room
      const isTold = last?.room.is_playing === playing && last.room.playback_rate === playbackRate
      if (mustMove || hasJumped) {
        void applyMediaCommand(video, { position: place, playing, playbackRate })
      } else if (!isTold && !here.ended) void applyMediaCommand(video, { playing, playbackRate })
    } else {
      if (mustMove) pendingSeekRef.resumeAt(place)
      if (!media.applyPendingSeek()) return null
    }
    followed.current = next
    setPlaybackRate(room.playback_rate)
    return next.isLate ? 'late' : 'in-step'
  }

  async function play(element: HTMLVideoElement): Promise<void> {
    const isAllowed = await autoplay(element)
    refused.current = isAllowed ? null : { video: element, source }
    if (!isAllowed) setFollowState('refused')
  }

  function follow(): void {
    const next = goToRoom()
    media.refresh()
    setFollowState(isRefused() ? 'refused' : next)
    if (!next || next === 'loading' || !video || getRemotePlayback(video)) return
    if (!room?.is_playing && next !== 'late') video.pause()
    // Played again after its end, the video would begin anew.
    else if (video.paused && !video.ended && !isRefused()) void play(video)
  }

  const followNews = useEffectEvent(follow)
  /** A film that the system has stopped, perhaps because its viewer looks at another app, stands until they are back. */
  const lookAgain = useEffectEvent(() => {
    if (!video?.paused || !room?.is_playing) follow()
  })
  const { duration } = media
  const isInRoom = party !== undefined
  const askedPlace = useEffectEvent(() => party?.getRequestedPosition() ?? null)
  useEffect(() => {
    if (!isInRoom || !video) return
    return registerRequestedPosition(video, () => askedPlace())
  }, [isInRoom, video])
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of them may let the video catch up
  useEffect(() => {
    if (isInRoom) followNews()
  }, [isInRoom, room, video, source, duration])
  useEffect(() => {
    if (!isInRoom || !video) return
    const leaveNews = subscribeMediaEvents(video, ['canplay'], () => followNews())
    const leaveCourse = subscribeMediaEvents(video, ['timeupdate', 'pause'], () => lookAgain())
    return () => {
      leaveNews()
      leaveCourse()
    }
  }, [isInRoom, video])

  /** Starts a video that stands although its room plays. Returns false when there is none. */
  function resumePlayback(): boolean {
    if (!room?.is_playing || !room.selection || !video) return false
    const { paused, ended, buffering } = readMediaSnapshot(video)
    if (!paused || ended || buffering) return false
    followed.current = null
    refused.current = null
    // Who was away goes to the room's exact place.
    pendingSeekRef.resumeAt(placeIn(room, readRoomMedia(player)?.duration))
    follow()
    return true
  }

  // Phones stop a video whose viewer turns to another app, and the room goes on without them.
  const catchUp = useEffectEvent((isSeen: boolean) => {
    if (isSeen && !isRefused()) resumePlayback()
  })
  useEffect(() => {
    if (isInRoom) return focusManager.subscribe((isSeen) => catchUp(isSeen))
    return undefined
  }, [isInRoom])

  return { resumePlayback, followState }
}

/** Where the room has got to in a film of this length: its clock runs on after the end. */
function placeIn(room: WatchRemoteState, duration = Number.POSITIVE_INFINITY): number {
  return Math.min(roomPosition(room), duration - lastPicture)
}

function isSameTimeline(one: Followed, other: Followed): boolean {
  return (
    one.video === other.video &&
    one.source === other.source &&
    one.resourceId === other.resourceId &&
    one.room.timeline_revision === other.room.timeline_revision
  )
}
