import { startTransition, useCallback, useEffect, useRef, useState } from 'react'
import { onReconnect } from '@/shared/api/http/on-reconnect'
import type { ImageSourceState } from './image-sources'
import { useRenderedImageWidth } from './use-rendered-image-width'

type ImageLoadState = 'pending' | 'loaded' | 'error'

/**
 * Chromium has a memory leak: it never releases an `<img>` whose `sizes` contains a media query, nor the DOM tree it
 * was removed from. It does release one without a `srcset`.
 */
function releaseImage(image: HTMLImageElement | null): void {
  if (!image || image.isConnected) return
  // Not the old URL, which Chromium would load without a `srcset`; and without any `src` it doesn't update the image.
  image.src = ''
  image.removeAttribute('srcset')
}

function reload(image: HTMLImageElement | null): void {
  // Setting `src` restarts loading even if the URL stays the same.
  image?.setAttribute('src', image.getAttribute('src') ?? '')
}

interface ImageLoadOptions extends Pick<ImageSourceState, 'sources' | 'aspectRatio'> {
  /** A placeholder is shown until the image has loaded. */
  hasPlaceholder?: boolean
}

/** Tracks whether an image has loaded and how wide it is rendered. Reloads it after a network failure. */
export function useImageLoad({ sources, aspectRatio, hasPlaceholder = false }: ImageLoadOptions) {
  const [loadState, setLoadState] = useState<ImageLoadState>('pending')
  const { measureRef, width } = useRenderedImageWidth(aspectRatio, Boolean(sources?.srcSet))
  const element = useRef<HTMLImageElement>(null)
  const bindImage = useCallback(
    (image: HTMLImageElement | null) => {
      if (image) element.current = image
      // A cached image, or one of a server-rendered page, may have loaded before React listens.
      if (image?.complete && image.currentSrc) {
        const settle = () => setLoadState(image.naturalWidth > 0 ? 'loaded' : 'error')
        // Only a placeholder has to be replaced before the next paint. A page has many images.
        if (hasPlaceholder) settle()
        else startTransition(settle)
      }
      return measureRef(image)
    },
    [measureRef, hasPlaceholder],
  )
  const hasFailed = loadState === 'error'
  useEffect(() => {
    if (!hasFailed) return
    return onReconnect(() => reload(element.current))
  }, [hasFailed])
  // Not in the ref callback: React also clears the ref of an image that is only hidden for a while.
  useEffect(() => () => releaseImage(element.current), [])
  return { loadState, setLoadState, bindImage, width }
}
