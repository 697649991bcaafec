import { focusManager } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type {
  PlayerPlaybackRate,
  PlayerSelection,
} from '@/shared/contracts/player-catalog.contract'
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

/** The video that was last brought into step, and what the room was like then. */
interface AppliedTimeline {
  video: HTMLVideoElement
  source: PlayerMediaSource | null
  selection: PlayerSelection | null
  revision: number
  /** What a television plays in the video's place, and what it was told to do. */
  resourceId: string | null
  playing: boolean
  playbackRate: PlayerPlaybackRate
}

const autoplayToastId = 'watch-autoplay'
/** In seconds. A viewer who is nearer to the room's place than this isn't moved: every jump stops the whole room. */
const tolerance = 0.5
/** In seconds. No late start takes so long: who is behind a playing room by more than this has slept. */
const farBehind = 3
/** In seconds before the end. A stream that is moved to the end itself waits for ever: there is no picture. */
const lastPicture = 0.2

/** Keeps a video, or the television that plays it, in step with its room. */
export function useWatchRoomPlaybackSync(player: RoomPlayer) {
  const { party, video, catalog, media, setPlaybackRate } = player
  const { currentSource: source, pendingSeekRef } = catalog
  const room = party?.pendingRemoteState ?? null
  const television = useRemoteStatus(video)
  const applied = useRef<AppliedTimeline>(null)
  /** The video that the browser refused to play without a press by the viewer. */
  const refused = useRef<Pick<AppliedTimeline, 'video' | 'source'>>(null)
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

  /** Moves the video after a jump of the room, or with `force`. Returns whether it is in step. */
  function apply(force = false): boolean {
    if (!room || !video) {
      applied.current = null
      return false
    }
    if (!hasRoomEpisode(player)) return false
    const remote = getRemotePlayback(video)
    const playable = readRoomMedia(player)
    if (!playable) {
      if (!remote) pendingSeekRef.resumeAt(roomPosition(room))
      return false
    }
    const next: AppliedTimeline = {
      video,
      source,
      selection: room.selection,
      revision: room.timeline_revision,
      playing: room.is_playing,
      playbackRate: room.playback_rate,
      resourceId: remote?.snapshot?.resourceId ?? null,
    }
    const last = applied.current
    const isOtherFilm = last && !isSamePlayerSelection(last.selection, room.selection)
    // The place kept from a longer film, in another dub, may lie behind this one's end: then the viewers are asked.
    const position = isOtherFilm && !remote ? roomPosition(room) : placeIn(room, playable.duration)
    const isNear = Math.abs(playable.currentTime - position) < tolerance
    const isThere = last === null && pendingSeekRef.current === null && isNear
    const hasSlept = !remote && !playable.paused && position - playable.currentTime > farBehind
    // Once for each standstill: the viewer may move their own video after that.
    const isAstray = room.is_playing ? hasSlept : last?.playing !== false && !isNear && !playsOn()
    const mustMove = force || isAstray || !(isThere || isSameTimeline(last, next))
    if (remote && (mustMove || !isSameCommand(last, next))) {
      const { playing, playbackRate } = next
      applied.current = next
      void remote.apply({ position, playing, playbackRate, seek: mustMove }).then((isDone) => {
        if (isDone && applied.current === next) pendingSeekRef.applied()
      })
    } else if (!remote) {
      if (mustMove) {
        pendingSeekRef.resumeAt(position)
        if (!media.applyPendingSeek()) return false
      }
      applied.current = next
    }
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

  const follow = useEffectEvent((signal: AbortSignal) => {
    const isInStep = apply()
    media.refresh()
    const isLate = isInStep && playsOn()
    setCatchingUp(isLate)
    if (!isInStep || !room || !video || getRemotePlayback(video)) return
    if (!room.is_playing) {
      if (!isLate) video.pause()
      return
    }
    // Played again after its end, the video would begin anew.
    if (video.paused && !video.ended && !isRefused()) void play(video, signal)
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
    follow(signal)
    video?.addEventListener('canplay', () => follow(signal), { signal })
    return () => following.abort()
  }, [isInRoom, room, video, source, television, duration])

  useEffect(() => {
    if (!isCatchingUp || !video) return
    const following = new AbortController()
    const { signal } = following
    for (const event of ['timeupdate', 'pause']) {
      video.addEventListener(event, () => follow(signal), { signal })
    }
    return () => following.abort()
  }, [isCatchingUp, video])

  /** Starts a video that stands although its room plays. Returns false when there is none. */
  function resumePlayback(): boolean {
    if (!room?.is_playing || !room.selection || !video) return false
    const { ready, paused, ended, buffering } = readMediaSnapshot(video)
    if (!paused || ended) return false
    if (!getRemotePlayback(video)) {
      // The room may stop for the jump before the video has begun; it then starts with the room.
      refused.current = null
      if (apply(true)) void play(video)
      return true
    }
    if (!ready || buffering) return false
    apply(true)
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

function isSameCommand(one: AppliedTimeline | null, other: AppliedTimeline): boolean {
  return one?.playing === other.playing && one.playbackRate === other.playbackRate
}

function isSameTimeline(one: AppliedTimeline | null, other: AppliedTimeline): boolean {
  return (
    one?.video === other.video &&
    one.source === other.source &&
    one.revision === other.revision &&
    one.resourceId === other.resourceId
  )
}
