import { useCallback, useState } from 'react'
import type { ImageSourceState } from './image-sources'
import { useRenderedImageWidth } from './rendered-image-width'

type ImageLoadState = 'pending' | 'loaded' | 'error'

/** What an image element knows of its own picture: whether it has come, and how wide it is drawn. */
export function useImageLoad({
  sources,
  aspectRatio,
}: Pick<ImageSourceState, 'sources' | 'aspectRatio'>) {
  const [loadState, setLoadState] = useState<ImageLoadState>('pending')
  const { bindFrame, width } = useRenderedImageWidth(aspectRatio, Boolean(sources?.srcSet))
  const bindImage = useCallback(
    (image: HTMLImageElement | null) => {
      // A picture from the browser's cache, or from a page that the server drew, sends no event any more.
      if (image?.complete && image.currentSrc) {
        setLoadState(image.naturalWidth > 0 ? 'loaded' : 'error')
      }
      return bindFrame(image)
    },
    [bindFrame],
  )
  return { loadState, setLoadState, bindImage, width }
}
