/*
 * Turns a long press into a temporary fast-forward. `start` arms a timer; if it elapses on the
 * same controllable video, the rate rises, through the room's command if there is a room and
 * directly on the element otherwise, and a function that undoes this is kept in `restore`. `stop`
 * cancels the timer and runs that function, if set. Call `start` on press and `stop` on release; a
 * change of source, episode or element ends the hold too.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { isAbortError } from '@/shared/api/errors/api-errors'
import { toastError } from '@/shared/api/errors/toast-error'
import type { PlayerSelection } from '@/shared/contracts/player-catalog.contract'
import type { PlayerMediaSource } from '../../common/player-media'
import { isMediaBindingCurrent } from '../../media/media-bindings'
import { applyMediaCommand } from '../../media/media-command'
import { readMediaSnapshot } from '../../media/media-snapshot'
import { gestureConfig } from './gesture-config'
import { useLatest } from './use-latest'

/** The watch room's side of a fast-forward. */
export interface RoomPlayback {
  /** Returns false when the room rejects the command. */
  onFastForwardCommand: (
    rate: number,
    playing: boolean,
    selection: PlayerSelection | null,
    position: number,
  ) => boolean
  /** Restores the room's playback rate, later if it can't be done now. */
  onFastForwardEnd: (rate: number) => void
  /** Whether the room wants the video to play. */
  playbackIntentPlaying: boolean
  playbackSelection: PlayerSelection | null
}

export interface FastForwardInput {
  videoElement: HTMLVideoElement | null
  currentSource: PlayerMediaSource | null
  currentSourceId: string | undefined
  /** Identifies the episode: another one ends the fast-forward. */
  sourceKey: string | undefined
  onStarted: () => void
  onPlaybackAttempt?: (() => void) | undefined
  room?: RoomPlayback | undefined
}

/** Plays at double speed while the viewer holds the video. */
export function useFastForwardHold(input: FastForwardInput) {
  const latest = useLatest(input)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const restore = useRef<() => void>(null)
  const hasFired = useRef(false)
  const [isFastForwarding, setFastForwarding] = useState(false)

  /** Returns whether the press was long enough to be a hold. */
  function stop(): boolean {
    clearTimeout(timer.current)
    // Cleared before it is called, so that the undo runs once however often `stop` is called.
    const restorePlayback = restore.current
    restore.current = null
    restorePlayback?.()
    setFastForwarding(false)
    return hasFired.current
  }

  function start(): void {
    // Ends a previous hold first, so that its raised rate isn't taken for the normal one.
    stop()
    hasFired.current = false
    const video = findControllableVideo(latest.current)
    if (!video) return
    timer.current = setTimeout(() => {
      // Set even if the video has changed meanwhile: the press was still too long for a tap.
      hasFired.current = true
      if (findControllableVideo(latest.current) === video) fastForward(video)
    }, gestureConfig.fastForwardHoldMs)
  }

  function fastForward(video: HTMLVideoElement): void {
    const { currentSource, currentSourceId, onPlaybackAttempt, onStarted, room } = latest.current
    onPlaybackAttempt?.()
    const { playbackRate, isPlayRequested } = readMediaSnapshot(video)
    const wasPlaying = room?.playbackIntentPlaying ?? isPlayRequested
    const sendToRoom = (rate: number, playing: boolean) => {
      // Read again for each command, so that the final one carries the position reached, not the
      // one at the start.
      const { expectedTime } = readMediaSnapshot(video)
      const selection = room?.playbackSelection ?? null
      return latest.current.room?.onFastForwardCommand(rate, playing, selection, expectedTime)
    }

    const restorePlayback = () => {
      // If another source has taken over the element, it must not get the old rate or pause.
      const isBound = isMediaBindingCurrent(video, currentSourceId, currentSource?.src)
      if (room) {
        if (isBound) sendToRoom(playbackRate, wasPlaying)
        // Runs for a replaced source too, since the room's rate must still be restored.
        latest.current.room?.onFastForwardEnd(playbackRate)
      } else if (isBound) {
        // Pauses a video that the hold started; one that was playing gets only its rate back.
        void applyMediaCommand(video, { playbackRate, ...(!wasPlaying && { playing: false }) })
      }
    }
    if (room) {
      // A rejected command leaves no undo behind, and the hold doesn't show as fast-forwarding.
      if (!sendToRoom(gestureConfig.fastForwardRate, true)) return
    } else {
      const command = { playbackRate: gestureConfig.fastForwardRate, playing: true }
      applyMediaCommand(video, command).catch((error: unknown) => {
        // A rejection arrives after `restore` is set below. Another value there means that this
        // attempt has already ended, so its failure must neither stop a newer one nor show an
        // error.
        if (restore.current !== restorePlayback) return
        stop()
        if (!isAbortError(error)) toastError(error)
      })
    }
    restore.current = restorePlayback
    setFastForwarding(true)
    onStarted()
  }

  const { currentSource, sourceKey, videoElement } = input
  // The effect below has only a cleanup, which calls the current `stop` without depending on it.
  const end = useEffectEvent(stop)
  // biome-ignore lint/correctness/useExhaustiveDependencies: another video ends the hold
  useEffect(() => () => void end(), [currentSource, sourceKey, videoElement])
  return { isFastForwarding, start, stop }
}

/**
 * Returns null until the video is ready and bound to the current source; `start` then arms no
 * timer.
 */
function findControllableVideo(input: FastForwardInput): HTMLVideoElement | null {
  const { videoElement: video, currentSource, currentSourceId } = input
  const isBound =
    video && currentSourceId && isMediaBindingCurrent(video, currentSourceId, currentSource?.src)
  return isBound && readMediaSnapshot(video).ready ? video : null
}
