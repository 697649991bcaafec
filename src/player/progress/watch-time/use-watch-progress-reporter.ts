/*
 * Runs one watch progress queue for each combination of viewer, episode and media, and turns its
 * results into rewards, refreshed statistics and toasts. An effect builds the queue and lets media
 * events drive it. When any of its inputs changes, the effect disposes of that queue and starts
 * another. A fatal error stops the reports until the viewer presses the toast's button, which
 * raises the attempt counter and so reruns the effect.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useState } from 'react'
import { useProgressionRewards } from '@/progression/rewards/use-progression-rewards'
import { AppError } from '@/shared/api/errors/api-errors'
import { describeError } from '@/shared/api/errors/error-messages'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { invalidateAnimeList } from '@/shared/api/queries/invalidation-rules'
import { watchStatsKeys } from '@/shared/api/queries/query-keys'
import type { PlayerProvider } from '@/shared/contracts/player-catalog.contract'
import type { WatchProgressResult } from '@/shared/contracts/watch-sessions.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { toast } from '@/shared/ui/toasts/toast'
import { isMediaBindingCurrent } from '../../media/media-bindings'
import { trackMediaEvents } from './track-media-events'
import { createWatchProgressQueue } from './watch-progress-queue'
import { readWatchSample } from './watch-sample'
import { watchStatsRefreshMs } from './watch-stats-api'

interface WatchProgressReporterOptions {
  enabled: boolean
  video: HTMLVideoElement | null
  animeId: number
  provider: PlayerProvider
  sourceId: string | undefined
  /** The URL of the bound media. */
  mediaUrl: string | undefined
  /** As the catalogue names it. */
  episodeNumber: string | undefined
}

/** Reports watch time to the server, and shows the experience earned by it. */
export function useWatchProgressReporter(options: WatchProgressReporterOptions): void {
  const { enabled, video, animeId, provider, sourceId, mediaUrl, episodeNumber } = options
  const { user } = useAuthSession()
  const client = useQueryClient()
  const handleReward = useProgressionRewards()
  const [attempt, setAttempt] = useState(0)
  const userId = user?.id

  // An effect event reads the latest username without being a dependency, so a changed name
  // doesn't restart the session.
  const refreshStats = useEffectEvent(() => {
    if (user?.username) {
      void invalidateQueries(client, { queryKey: watchStatsKeys.user(user.username) })
    }
    // The year in review is expensive to fetch, and never visible beside a player.
    void client.invalidateQueries({ queryKey: watchStatsKeys.yearsInReview, refetchType: 'none' })
  })

  // biome-ignore lint/correctness/useExhaustiveDependencies: a retry starts a new session
  useEffect(() => {
    if (!enabled || !userId || !video || !sourceId || !mediaUrl || !episodeNumber) return
    const number = parseCanonicalNumber(episodeNumber)
    if (number === null) {
      console.error('Watch tracking requires a canonical episode number')
      return
    }

    // Set on cleanup, so that a click on an old toast can't start another attempt.
    let ended = false
    let toastId: string | undefined
    // Counts from the start of the session, so the first periodic refresh waits a full interval.
    let refreshedAt = Date.now()
    const dismissError = () => {
      if (toastId) toast.dismiss(toastId)
      toastId = undefined
    }
    const queue = createWatchProgressQueue({
      identity: {
        user_id: userId,
        anime_id: animeId,
        provider,
        source_id: sourceId,
        episode_number: number,
      },
      // Once the element holds other media, the sample is null, so its time isn't credited to this
      // episode.
      read: () =>
        isMediaBindingCurrent(video, sourceId, mediaUrl) ? readWatchSample(video) : null,
      onProgress({ accepted_seconds, just_completed, experience_reward }: WatchProgressResult) {
        dismissError()
        if (experience_reward) handleReward(experience_reward)
        if (just_completed) void invalidateAnimeList(client)
        // Reports that earned no seconds never trigger the periodic refresh. A completed episode
        // refreshes at once and restarts the interval.
        const due = accepted_seconds > 0 && Date.now() - refreshedAt >= watchStatsRefreshMs
        if (!just_completed && !due) return
        refreshedAt = Date.now()
        refreshStats()
      },
      onError(error, fatal) {
        // Removing the previous toast first keeps at most one error of this session on screen.
        dismissError()
        toastId = toast.error(
          describeReportError(error),
          fatal
            ? {
                duration: Number.POSITIVE_INFINITY,
                description:
                  'Учёт просмотра остановлен. После повтора он продолжится с текущего момента.',
                action: {
                  label: 'Возобновить учёт',
                  onClick: () => !ended && setAttempt((count) => count + 1),
                },
              }
            : { description: 'Повторяем отправку автоматически.' },
        )
      },
    })
    const stopTracking = trackMediaEvents(video, queue)
    return () => {
      // Tracking stops before the queue is disposed of, so no media event reaches a disposed
      // queue. The queue may still send a last pause report of its own.
      ended = true
      stopTracking()
      dismissError()
      queue.dispose()
    }
  }, [
    enabled,
    userId,
    video,
    animeId,
    provider,
    sourceId,
    mediaUrl,
    episodeNumber,
    attempt,
    client,
    handleReward,
  ])
}

/** The server numbers episodes over the whole title, without values such as "01" and "1.5". */
function parseCanonicalNumber(text: string): number | null {
  const number = Number(text)
  // The pattern rejects "0", "01" and "1.5". The safe integer check rejects long digits such as
  // "9007199254740993", which Number would round to a neighbouring value.
  return /^[1-9]\d*$/.test(text) && Number.isSafeInteger(number) ? number : null
}

function describeReportError(error: unknown): string {
  // Errors that don't come from the API carry no code to tell them apart, so they share one
  // message about the connection.
  if (!(error instanceof AppError)) {
    return 'Не удалось сохранить статистику просмотра. Проверьте соединение.'
  }
  if (error.code === 'WATCH_SESSION_REPLACED') return 'Учёт просмотра перенесён в другой плеер.'
  if (error.code === 'WATCH_SOURCE_CHANGED') {
    return 'Параметры видео изменились. Нужно возобновить учёт просмотра.'
  }
  return describeError(error)
}
