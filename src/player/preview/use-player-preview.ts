import { useEffect, useState } from 'react'
import { playerTimings } from '../common/player-timings'
import { type PlaybackClock, usePlaybackTime } from '../media/playback-clock'

interface PlayerPreviewInput {
  images: readonly string[]
  sourceId: string | undefined
  isPlaying: boolean
  clock: PlaybackClock
  hasError: boolean
}

/** The preview of a video that hasn't been played: its start button and, at position 0, rotating images. */
export function usePlayerPreview(input: PlayerPreviewInput) {
  const { images, sourceId, isPlaying, clock, hasError } = input
  const [index, setIndex] = useState(0)
  /** The video whose start button was pressed. */
  const [started, setStarted] = useState<{ sourceId: string | undefined }>()
  /** The last video that has played. */
  const [played, setPlayed] = useState<{ sourceId: string | undefined }>()
  const isAtStart = usePlaybackTime(clock, ({ currentTime }) => currentTime === 0)
  if (started && started.sourceId !== sourceId) setStarted(undefined)
  if (isPlaying && played?.sourceId !== sourceId) setPlayed({ sourceId })

  const canStart = !isPlaying && !started && !hasError
  const isShown = images.length > 0 && canStart && isAtStart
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
    /** Whether the start button is visible, over the preview or over the frame at the saved position. */
    isStartShown: isShown || (canStart && played?.sourceId !== sourceId),
    index: count === 0 ? 0 : index % count,
    isStarted: started !== undefined,
    markStarted: () => setStarted({ sourceId }),
  }
}
