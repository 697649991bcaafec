import { useEffect, useState } from 'react'
import { type PlaybackClock, usePlaybackTime } from '../media/playback-clock'
import { playerTimings } from '../terms/player-timings'

interface PlayerPreviewInput {
  images: readonly string[]
  sourceId: string | undefined
  isPlaying: boolean
  clock: PlaybackClock
  hasError: boolean
}

/** Pictures of an episode that nobody has begun, one after the other. */
export function usePlayerPreview(input: PlayerPreviewInput) {
  const { images, sourceId, isPlaying, clock, hasError } = input
  const [index, setIndex] = useState(0)
  /** The video whose start button was pressed. */
  const [started, setStarted] = useState<{ sourceId: string | undefined }>()
  const isAtStart = usePlaybackTime(clock, ({ currentTime }) => currentTime === 0)
  if (started && started.sourceId !== sourceId) setStarted(undefined)

  const isShown = images.length > 0 && !isPlaying && isAtStart && !started && !hasError
  const count = images.length
  useEffect(() => {
    if (!isShown || count < 2) return
    const rotation = setInterval(
      () => setIndex((shown) => shown + 1),
      playerTimings.previewRotateMs,
    )
    return () => {
      clearInterval(rotation)
      setIndex(0)
    }
  }, [isShown, count])

  return {
    isShown,
    index: count === 0 ? 0 : index % count,
    isStarted: started !== undefined,
    markStarted: () => setStarted({ sourceId }),
  }
}
