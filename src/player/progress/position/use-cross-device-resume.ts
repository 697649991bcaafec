import { useEffect, useEffectEvent } from 'react'
import { errorName } from '@/shared/api/errors/api-errors'
import { toast } from '@/shared/ui/toasts/toast'
import { subscribeMediaEvents } from '../../media/media-events'
import { readMediaSnapshot } from '../../media/media-snapshot'
import type { PlaybackPositionStore } from './use-playback-position-store'

interface NewerPlaceOptions {
  video: HTMLVideoElement | null
  positionStore: Pick<PlaybackPositionStore, 'yieldToOthers'>
  enabled: boolean
}

/** In a shorter rest, in milliseconds, nobody gets far with another player. */
const longRest = 60_000

/**
 * Viewers who come back to a film that stands go on where they have got to meanwhile, on their phone or in another tab:
 * when they look at the page again or, if it was in sight all the time, when they play on.
 */
export function useCrossDeviceResume({ video, positionStore, enabled }: NewerPlaceOptions): void {
  const isAtRest = () => video !== null && readMediaSnapshot(video).paused

  const look = useEffectEvent(async () => {
    if (!enabled) return
    try {
      const place = await positionStore.yieldToOthers(isAtRest)
      // Whoever has seen an episode to its end has stopped nowhere, and finds the next one.
      if (place && !place.is_finished) {
        toast.info(
          'Продолжаем с места, где вы остановились в другой вкладке или на другом устройстве.',
        )
      }
    } catch (error) {
      // The viewer stays where they were. Once they play on, they are told of the newer place.
      console.debug('Looking for a newer place failed', errorName(error))
    }
  })
  const lookWhenSeen = useEffectEvent(() => {
    if (document.visibilityState === 'visible' && isAtRest()) void look()
  })
  useEffect(() => {
    if (!video) return
    let restsSince: number | null = Date.now()
    const leave = subscribeMediaEvents(video, ['play', 'pause'], () => {
      if (readMediaSnapshot(video).paused) restsSince ??= Date.now()
      else {
        if (restsSince && Date.now() - restsSince > longRest) void look()
        restsSince = null
      }
    })
    const onVisibilityChange = () => lookWhenSeen()
    document.addEventListener('visibilitychange', onVisibilityChange)
    return () => {
      leave()
      document.removeEventListener('visibilitychange', onVisibilityChange)
    }
  }, [video])
}
