import { useEffect, useState } from 'react'
import { type PlaybackClock, usePlaybackTime } from '../../media/playback-clock'
import { playerTimings } from '../../player-timings'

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
  const [loadedImages, setLoadedImages] = useState<readonly string[] | null>(null)
  const [previewIndex, setPreviewIndex] = useState(0)
  const [previewButtonClicked, setPreviewButtonClicked] = useState(false)
  const isAtStart = usePlaybackTime(clock, ({ currentTime }) => currentTime === 0)

  useEffect(() => {
    const [first] = images
    if (!first) return
    const image = new Image()
    image.onload = () => setLoadedImages(images)
    image.onerror = () => console.error('Player preview loading failed')
    image.src = first
    return () => {
      image.onload = null
      image.onerror = null
    }
  }, [images])

  const showPreview =
    loadedImages === images && !isPlaying && isAtStart && !previewButtonClicked && !hasError
  const count = images.length
  useEffect(() => {
    if (!showPreview || count < 2) return
    const rotation = setInterval(
      () => setPreviewIndex((index) => (index + 1) % count),
      playerTimings.previewRotateMs,
    )
    return () => clearInterval(rotation)
  }, [showPreview, count])

  // biome-ignore lint/correctness/useExhaustiveDependencies: another video begins its preview anew
  useEffect(() => {
    setPreviewIndex(0)
    setPreviewButtonClicked(false)
  }, [sourceId])

  return { showPreview, previewIndex, previewButtonClicked, setPreviewButtonClicked }
}
