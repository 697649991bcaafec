import { useEffect, useEffectEvent } from 'react'
import { errorName } from '@/shared/api/errors/api-errors'
import { toast } from '@/shared/ui/toasts/toast'
import { subscribeMediaEvents } from '../../media/media-events'
import { readMediaSnapshot } from '../../media/media-snapshot'
import type { PlaybackPositionStore } from './use-playback-position-store'

interface CrossDeviceResumeOptions {
  video: HTMLVideoElement | null
  positionStore: Pick<PlaybackPositionStore, 'adoptNewerPosition'>
  enabled: boolean
}

/** In a shorter rest, in milliseconds, nobody gets far with another player. */
const longPauseMs = 60_000

/**
 * Viewers who come back to a film that stands go on where they have got to meanwhile, on their phone or in another tab:
 * when they look at the page again or, if it was in sight all the time, when they play on.
 */
export function useCrossDeviceResume({
  video,
  positionStore,
  enabled,
}: CrossDeviceResumeOptions): void {
  const isPaused = () => video !== null && readMediaSnapshot(video).paused

  const checkPosition = useEffectEvent(async () => {
    if (!enabled) return
    try {
      const position = await positionStore.adoptNewerPosition(isPaused)
      // Whoever has seen an episode to its end has stopped nowhere, and finds the next one.
      if (position && !position.is_finished) {
        toast.info(
          'Продолжаем с места, где вы остановились в другой вкладке или на другом устройстве.',
        )
      }
    } catch (error) {
      // The viewer stays where they were. Once they play on, they are told of the newer place.
      console.debug('Looking for a newer place failed', errorName(error))
    }
  })
  const checkWhenVisible = useEffectEvent(() => {
    if (document.visibilityState === 'visible' && isPaused()) void checkPosition()
  })
  useEffect(() => {
    if (!video) return
    let pausedSince: number | null = Date.now()
    const unsubscribe = subscribeMediaEvents(video, ['play', 'pause'], () => {
      if (readMediaSnapshot(video).paused) pausedSince ??= Date.now()
      else {
        if (pausedSince && Date.now() - pausedSince > longPauseMs) void checkPosition()
        pausedSince = null
      }
    })
    const onVisibilityChange = () => checkWhenVisible()
    document.addEventListener('visibilitychange', onVisibilityChange)
    return () => {
      unsubscribe()
      document.removeEventListener('visibilitychange', onVisibilityChange)
    }
  }, [video])
}
