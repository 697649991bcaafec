import { focusManager } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { toast } from '@/shared/ui/toast'
import { getMediaBinding } from '../media/media-bindings'
import { readMediaSnapshot, registerAskedPlace } from '../media/media-snapshot'
import { getRemotePlayback, useRemoteStatus } from '../media/remote-playbacks'
import { isAutoplayRefusal, reportAutoplayRefusal } from '../next-episode/autoplay-refusal'
import type { PlayerMediaSource } from '../terms/player-media'
import { isSamePlayerSelection } from '../terms/player-selection'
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
}

const autoplayToastId = 'watch-autoplay'
/** In seconds. A viewer who is nearer to the room's place than this isn't moved: every jump stops the whole room. */
const tolerance = 0.5
/** In seconds. No late start takes so long: who is behind a playing room by more than this has slept. */
const farBehind = 3
/** In seconds before the end. A stream that is moved to the end itself waits for ever: there is no picture. */
const lastPicture = 0.2

/**
 * Keeps a video, or the television that plays it, in step with its room. Whenever one of them has changed, the film is
 * compared with where the room is by now: it goes there if it is too far away, and then plays or stands as the room does.
 */
export function useWatchRoomPlaybackSync(player: RoomPlayer) {
  const { party, video, catalog, media, setPlaybackRate } = player
  const { currentSource: source, pendingSeekRef } = catalog
  const room = party?.pendingRemoteState ?? null
  const television = useRemoteStatus(video)
  const followed = useRef<Followed>(null)
  /** The video that the browser refused to play without a press by the viewer. */
  const refused = useRef<Pick<Followed, 'video' | 'source'>>(null)
  const [isCatchingUp, setCatchingUp] = useState(false)

  /**
   * A room that waits for one viewer waits for those who began late, too: they play on to its place, and miss nothing.
   * Whether this one does.
   */
  function playsOn(): boolean {
    const isWaiting = room?.playback_intent_playing && !room.is_playing
    const here = readRoomMedia(player)
    if (!isWaiting || !video || !here || here.paused || getRemotePlayback(video)) return false
    const late = placeIn(room, here.duration) - here.currentTime
    return late > (isCatchingUp ? 0 : tolerance) && late < farBehind
  }

  /** Returns whether the film is at the room's place, or on its way there. */
  function goToRoom(): boolean {
    if (!room || !video) {
      followed.current = null
      return false
    }
    if (!hasRoomEpisode(player)) return false
    const remote = getRemotePlayback(video)
    const here = readRoomMedia(player)
    if (!here) {
      const place = roomPosition(room)
      // Every film begins at its start by itself.
      if (!remote) pendingSeekRef.resumeAt(place < tolerance ? null : place)
      return false
    }
    const last = followed.current
    const next = { room, video, source, resourceId: remote?.snapshot?.resourceId ?? null }
    const isOtherFilm = last && !isSamePlayerSelection(last.room.selection, room.selection)
    // The place kept from a longer film, in another dub, may lie behind this one's end: then the viewers are asked.
    const place = isOtherFilm && !remote ? roomPosition(room) : placeIn(room, here.duration)
    const late = place - (pendingSeekRef.current ?? here.currentTime)
    const hasJumped = !last || !isSameTimeline(last, next)
    // Once for each standstill: the viewer may move their own video after that.
    const hasStopped = !room.is_playing && last?.room.is_playing === true && !playsOn()
    const hasSlept = room.is_playing && !here.paused && !remote && late > farBehind
    const mustMove = Math.abs(late) >= tolerance && (hasJumped || hasStopped || hasSlept)
    if (remote) {
      const { is_playing: playing, playback_rate: playbackRate } = room
      const seek = mustMove || hasJumped
      if (seek || last.room.is_playing !== playing || last.room.playback_rate !== playbackRate) {
        void remote.apply({ position: place, playing, playbackRate, seek }).then((isDone) => {
          if (isDone && followed.current === next) pendingSeekRef.applied()
        })
      }
    } else {
      if (mustMove) pendingSeekRef.resumeAt(place)
      if (!media.applyPendingSeek()) return false
    }
    followed.current = next
    setPlaybackRate(room.playback_rate)
    return true
  }

  async function play(element: HTMLVideoElement, signal?: AbortSignal): Promise<void> {
    const binding = getMediaBinding(element)
    try {
      await element.play()
      refused.current = null
      toast.dismiss(autoplayToastId)
    } catch (error) {
      if (signal?.aborted || getMediaBinding(element) !== binding) return
      if (isAutoplayRefusal(error)) refused.current = { video: element, source }
      reportAutoplayRefusal(error, autoplayToastId)
    }
  }

  const isRefused = () => refused.current?.video === video && refused.current?.source === source

  function follow(signal?: AbortSignal): void {
    const isInStep = goToRoom()
    media.refresh()
    const isLate = isInStep && playsOn()
    setCatchingUp(isLate)
    if (!isInStep || !room || !video || getRemotePlayback(video) || isLate) return
    if (!room.is_playing) video.pause()
    // Played again after its end, the video would begin anew.
    else if (video.paused && !video.ended && !isRefused()) void play(video, signal)
  }

  const followNews = useEffectEvent(follow)
  /** A film that the system has stopped, perhaps because its viewer looks at another app, stands until they are back. */
  const lookAgain = useEffectEvent((signal: AbortSignal) => {
    if (!video?.paused || !room?.is_playing) follow(signal)
  })
  const { duration } = media
  const isInRoom = party !== undefined
  const askedPlace = useEffectEvent(() => party?.readAskedPlace() ?? null)
  useEffect(() => {
    if (!isInRoom || !video) return
    return registerAskedPlace(video, () => askedPlace())
  }, [isInRoom, video])
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of them may let the video catch up
  useEffect(() => {
    if (!isInRoom) return
    const following = new AbortController()
    const { signal } = following
    followNews(signal)
    video?.addEventListener('canplay', () => followNews(signal), { signal })
    for (const event of ['timeupdate', 'pause']) {
      video?.addEventListener(event, () => lookAgain(signal), { signal })
    }
    return () => following.abort()
  }, [isInRoom, room, video, source, television, duration])

  /** Starts a video that stands although its room plays. Returns false when there is none. */
  function resumePlayback(): boolean {
    if (!room?.is_playing || !room.selection || !video) return false
    const { ready, paused, ended, buffering } = readMediaSnapshot(video)
    if (!paused || ended || (getRemotePlayback(video) && (!ready || buffering))) return false
    // It goes to the room's exact place, as one that has just come in.
    followed.current = null
    refused.current = null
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

  return { resumePlayback, isCatchingUp }
}

/** Where the room has got to in a film of this length: its clock runs on after the end. */
function placeIn(room: WatchRemoteState, duration: number): number {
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
