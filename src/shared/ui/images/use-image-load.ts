import { startTransition, useCallback, useEffect, useRef, useState } from 'react'
import { onReconnect } from '@/shared/api/http/on-reconnect'
import type { ImageSourceState } from './image-sources'
import { useRenderedImageWidth } from './use-rendered-image-width'

type ImageLoadState = 'pending' | 'loaded' | 'error'

/**
 * Chromium keeps a picture whose `sizes` depends on the screen for as long as the tab lives, and with it the whole page
 * that it has left. It lets go of one that has nothing to choose from.
 */
function forgetSources(image: HTMLImageElement | null): void {
  if (!image || image.isConnected) return
  // The plain address would be loaded in place of the others; and without any, Chromium doesn't look at them again.
  image.src = ''
  image.removeAttribute('srcset')
}

function loadAgain(image: HTMLImageElement | null): void {
  // Chromium starts over also when the address stays the same.
  image?.setAttribute('src', image.getAttribute('src') ?? '')
}

interface ImageLoadOptions extends Pick<ImageSourceState, 'sources' | 'aspectRatio'> {
  /** Something else is shown until the picture has come. */
  hasPlaceholder?: boolean
}

/** What an image element knows of its own picture: whether it has come, and how wide it is drawn. */
export function useImageLoad({ sources, aspectRatio, hasPlaceholder = false }: ImageLoadOptions) {
  const [loadState, setLoadState] = useState<ImageLoadState>('pending')
  const { bindFrame, width } = useRenderedImageWidth(aspectRatio, Boolean(sources?.srcSet))
  const drawn = useRef<HTMLImageElement>(null)
  const bindImage = useCallback(
    (image: HTMLImageElement | null) => {
      if (image) drawn.current = image
      // A picture from the browser's cache, or from a page that the server drew, sends no event any more.
      if (image?.complete && image.currentSrc) {
        const settle = () => setLoadState(image.naturalWidth > 0 ? 'loaded' : 'error')
        // A stand-in is gone before anybody sees it. Other pictures look the same either way, and a page has many.
        if (hasPlaceholder) settle()
        else startTransition(settle)
      }
      return bindFrame(image)
    },
    [bindFrame, hasPlaceholder],
  )
  const hasFailed = loadState === 'error'
  useEffect(() => {
    if (!hasFailed) return
    return onReconnect(() => loadAgain(drawn.current))
  }, [hasFailed])
  // A reference is also taken away from pictures that are only hidden for a while; this tells that one has gone.
  useEffect(() => () => forgetSources(drawn.current), [])
  return { loadState, setLoadState, bindImage, width }
}
