/*
 * Measures how long a video element really advances and sends the total in milliseconds as
 * analytics events. The hook's effect starts a separate measurement whenever the video, source or
 * episode changes, and hands its cleanup to React. Within a measurement, media and page events
 * open and close a running interval, closed intervals add up in one total, and a flush reports
 * that total and resets it. One viewing can therefore yield several events, whose milliseconds
 * have to be summed.
 */
import { useEffect } from 'react'
import { sendAnalyticsEvent } from '@/shared/session/analytics'
import { isMediaBindingCurrent } from '../media/media-bindings'
import type { PlayReportInput } from './use-play-start-report'

interface ViewingTimeInput extends PlayReportInput {
  provider: string
  enabled: boolean
}

type StopReason = 'pause' | 'ended' | 'error'

/** Reports how long the video really played. */
export function useViewingTimeReport(input: ViewingTimeInput): void {
  const { animeId, provider, video, currentSource, selection, enabled } = input
  const sourceId = selection?.source_id
  const season = selection?.season_number
  const episode = selection?.episode_number
  const url = currentSource?.src

  // biome-ignore lint/correctness/useExhaustiveDependencies: another episode or quality is measured separately
  useEffect(() => {
    if (!enabled || !video || !url || !sourceId) return
    return measureViewingTime({
      video,
      isBound: () => isMediaBindingCurrent(video, sourceId, url),
      report: (milliseconds, reason) =>
        sendAnalyticsEvent({
          action: 'video_viewing_time',
          parameters: {
            anime_id: animeId,
            player_provider: provider,
            milliseconds,
            ...(reason && { reason }),
          },
        }),
    })
  }, [enabled, video, currentSource, sourceId, season, episode, animeId, provider])
}

interface ViewingTimeMeasurement {
  video: HTMLVideoElement
  isBound: () => boolean
  report: (milliseconds: number, reason?: StopReason) => void
}

/** Counts only while the video advances in a visible tab. Returns a cleanup function that reports the rest. */
export function measureViewingTime({ video, isBound, report }: ViewingTimeMeasurement): () => void {
  const hasFutureData = () => video.readyState >= HTMLMediaElement.HAVE_FUTURE_DATA
  /** Follows the media events: the element's properties lag behind them. */
  let isAdvancing = !video.paused && !video.ended && hasFutureData()
  let runningSince: number | null = null
  let watched = 0

  function stop(): void {
    // An interval opened at 1000 and closed at 4500 adds 3500. A second call adds nothing, because
    // the start is null by then.
    if (runningSince !== null) watched += performance.now() - runningSince
    runningSince = null
  }
  function update(): void {
    const { paused, ended, seeking } = video
    const isStopped =
      !isAdvancing || paused || ended || seeking || document.hidden || !hasFutureData()
    if (isStopped || !isBound()) stop()
    else runningSince ??= performance.now()
  }
  function flush(reason?: StopReason): void {
    stop()
    // Skips a zero total, so an ended event right after a pause sends no second report.
    if (watched > 0) report(watched, reason)
    watched = 0
  }
  function run(): void {
    isAdvancing = true
    update()
  }
  function halt(): void {
    isAdvancing = false
    stop()
  }

  const listening = new AbortController()
  const { signal } = listening
  const on = (event: string, act: () => void) => video.addEventListener(event, act, { signal })
  on('playing', run)
  on('seeked', run)
  on('timeupdate', update)
  on('waiting', halt)
  on('seeking', halt)
  on('pause', () => {
    halt()
    // An error is checked before the end, and a plain pause is what remains.
    flush(video.error ? 'error' : video.ended ? 'ended' : 'pause')
  })
  for (const event of ['ended', 'error', 'loadstart']) {
    on(event, () => {
      halt()
      flush()
    })
  }
  document.addEventListener(
    'visibilitychange',
    () => {
      // isAdvancing stays set while the tab is hidden, so update can resume counting when it is
      // shown again.
      if (document.hidden) flush()
      else update()
    },
    { signal },
  )
  window.addEventListener('pagehide', () => flush(), { signal })
  // The video may already be playing, in which case no playing event would start the count.
  update()
  return () => {
    listening.abort()
    flush()
  }
}
