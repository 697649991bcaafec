/*
 * Reports play attempts from the returned callback and real starts from the video's `playing`
 * event. Both go through one function, which drops a report if the episode is the last one
 * reported for that action.
 */
import { useEffect, useEffectEvent, useRef } from 'react'
import type { PlayerSelection } from '@/shared/contracts/player-catalog.contract'
import { sendAnalyticsEvent } from '@/shared/session/analytics'
import type { PlayerMediaSource } from '../common/player-media'
import { playerSelectionKey } from '../common/player-selection'
import { isMediaBindingCurrent } from '../media/media-bindings'

export interface PlayReportInput {
  animeId: number
  video: HTMLVideoElement | null
  currentSource: PlayerMediaSource | null
  selection: PlayerSelection | null
}

/**
 * Reports the first play attempt and the first start of each episode. Returns the callback to run before the viewer
 * toggles playback.
 */
export function usePlayStartReport(input: PlayReportInput): () => void {
  const { animeId, video, currentSource, selection } = input
  // Holds one episode per action, so an attempt doesn't suppress the start that follows it.
  // Episodes 7, 8 and 7 again give three reports.
  const lastEpisodes = useRef<Partial<Record<string, string>>>({})

  function report(action: 'video_play_attempt' | 'video_play_start'): void {
    if (!video || !selection) return
    // During a switch the element may still be bound to the previous source, and its events must
    // not count for the new selection.
    if (!isMediaBindingCurrent(video, selection.source_id, currentSource?.src)) return
    const episode = JSON.stringify([animeId, playerSelectionKey(selection)])
    if (lastEpisodes.current[action] === episode) return
    lastEpisodes.current[action] = episode
    sendAnalyticsEvent({ action, parameters: { anime_id: animeId, ...selection } })
  }

  const start = useEffectEvent(() => {
    if (video && !video.paused && !video.ended) report('video_play_start')
  })
  // The effect event reads the latest selection, so the listener is replaced only when the element
  // changes.
  useEffect(() => {
    const listener = () => start()
    video?.addEventListener('playing', listener)
    return () => video?.removeEventListener('playing', listener)
  }, [video])

  // Must run before the toggle: a paused video means that the viewer is about to play, not to
  // pause.
  return () => {
    if (video?.paused) report('video_play_attempt')
  }
}
