import { useEffect, useEffectEvent, useRef } from 'react'
import type { PlayerSelection } from '@/shared/contracts/player-catalog.contract'
import { sendAnalyticsEvent } from '@/shared/session/analytics'
import { isMediaBindingCurrent } from '../media/media-bindings'
import type { PlayerMediaSource } from '../shared/player-media'
import { playerSelectionKey } from '../shared/player-selection'

export interface PlayReportInput {
  animeId: number
  video: HTMLVideoElement | null
  currentSource: PlayerMediaSource | null
  selection: PlayerSelection | null
}

/**
 * Reports once for each episode that the viewer wanted to watch it, and once that it played. Returns what has to
 * be called before the viewer starts or stops the video.
 */
export function usePlayStartReport(input: PlayReportInput): () => void {
  const { animeId, video, currentSource, selection } = input
  const lastEpisodes = useRef<Partial<Record<string, string>>>({})

  function report(action: 'video_play_attempt' | 'video_play_start'): void {
    if (!video || !selection) return
    if (!isMediaBindingCurrent(video, selection.source_id, currentSource?.src)) return
    const episode = JSON.stringify([animeId, playerSelectionKey(selection)])
    if (lastEpisodes.current[action] === episode) return
    lastEpisodes.current[action] = episode
    sendAnalyticsEvent({ action, parameters: { anime_id: animeId, ...selection } })
  }

  const start = useEffectEvent(() => {
    if (video && !video.paused && !video.ended) report('video_play_start')
  })
  useEffect(() => {
    const listener = () => start()
    video?.addEventListener('playing', listener)
    return () => video?.removeEventListener('playing', listener)
  }, [video])

  return () => {
    if (video?.paused) report('video_play_attempt')
  }
}
