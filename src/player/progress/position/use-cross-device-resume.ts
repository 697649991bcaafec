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

/** After a shorter pause, the viewer can't have watched much elsewhere. */
const longPauseMs = 60_000

/**
 * Resumes a paused video at the position that the viewer has reached meanwhile on another device or in another tab.
 * Checked when the page becomes visible and, if it was visible all the time, when the viewer plays on after a long
 * pause.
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
      // After a finished episode the player continues with the next one, so this message would be wrong.
      if (position && !position.is_finished) {
        toast.info(
          'Продолжаем с места, где вы остановились в другой вкладке или на другом устройстве.',
        )
      }
    } catch (error) {
      // Nothing changes for now. When the viewer plays on, the newer position is reported as a conflict.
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
