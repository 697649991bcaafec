import { useEffect, useMemo, useState } from 'react'
import type { EpisodeNumbering } from '@/shared/contracts/player-catalog.contract'
import { resolveAnimeImage } from '@/shared/ui/anime/anime-image-sources'
import { parseEpisodeNumber } from '../episodes/episode-labels'
import { useEpisodePreviews } from './episode-previews-api'

/** A constant, to avoid re-renders while there are no images. */
const noImages: readonly string[] = []

interface LoadedPreview {
  still: string | undefined
  cover: string | undefined
  /** Null when no image could be loaded. */
  image: string | null
}

const fullSize = (url: string) => resolveAnimeImage(url, { nativeWhenUnknown: true }).src

/**
 * The image before an episode starts: the episode's own still, else the title's cover. Stills are matched by numbers
 * that count over the whole title.
 */
export function usePreviewImages(
  animeId: number,
  numbering: EpisodeNumbering | undefined,
  episodeNumber: string | null,
) {
  const query = useEpisodePreviews(animeId)
  const previews = query.isSuccess ? query.data : undefined
  const number = numbering === 'title' ? parseEpisodeNumber(episodeNumber) : null
  const still = useMemo(() => {
    const preview = previews?.episodes.findLast(({ episode_number }) => episode_number === number)
    return preview && fullSize(preview.url)
  }, [previews, number])
  const cover = previews?.cover_url ? fullSize(previews.cover_url) : undefined

  const [attempt, setAttempt] = useState(0)
  const [loaded, setLoaded] = useState<LoadedPreview>()
  // biome-ignore lint/correctness/useExhaustiveDependencies: a retry loads the same images again
  useEffect(() => {
    const candidates = new Set([still, cover].filter((url) => url !== undefined))
    if (candidates.size === 0) return
    return loadFirstImage([...candidates], (image) => setLoaded({ still, cover, image }))
  }, [still, cover, attempt])

  const current = loaded?.still === still && loaded?.cover === cover ? loaded : undefined
  const image = current?.image
  return {
    images: useMemo(() => (image ? [image] : noImages), [image]),
    failed: query.isError || image === null,
    retry() {
      if (query.isError) void query.refetch()
      else setAttempt((count) => count + 1)
    },
  }
}

/** Tries the URLs in order. Returns a function that cancels loading. */
function loadFirstImage(
  urls: readonly string[],
  onSettled: (url: string | null) => void,
): () => void {
  const image = new Image()
  const rest = [...urls]
  function loadNext(): void {
    const url = rest.shift()
    if (url === undefined) {
      onSettled(null)
      return
    }
    image.onload = () => onSettled(url)
    image.onerror = () => {
      console.error('Player preview image loading failed')
      loadNext()
    }
    image.src = url
  }
  loadNext()
  return () => {
    image.onload = null
    image.onerror = null
    image.src = ''
  }
}
