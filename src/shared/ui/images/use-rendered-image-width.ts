import { useCallback, useState } from 'react'

interface Box {
  width: number
  height: number
}

/** How wide a picture really is in its box, once it has been fitted: a cropped one is wider than the box. */
export function drawnWidth(box: Box, aspectRatio: number | undefined, objectFit: string): number {
  if (!aspectRatio) return box.width
  const atFullHeight = box.height * aspectRatio
  if (objectFit === 'cover') return Math.max(box.width, atFullHeight)
  if (objectFit === 'contain' || objectFit === 'scale-down')
    return Math.min(box.width, atFullHeight)
  return box.width
}

const watched = new Map<Element, (box: Box) => void>()
let observer: ResizeObserver | undefined

/** One observer measures every picture of the page. Returns what stops it for this one. */
function watchBox(element: Element, onChange: (box: Box) => void): () => void {
  observer ??= new ResizeObserver((entries) => {
    for (const { target, contentRect } of entries) watched.get(target)?.(contentRect)
  })
  watched.set(element, onChange)
  observer.observe(element)
  return () => {
    observer?.unobserve(element)
    watched.delete(element)
    if (watched.size > 0) return
    observer?.disconnect()
    observer = undefined
  }
}

/** Measures how wide a picture is drawn, in CSS pixels. `bindFrame` returns what unbinds it again. */
export function useRenderedImageWidth(aspectRatio: number | undefined, measures: boolean) {
  const [width, setWidth] = useState<number | null>(null)
  const bindFrame = useCallback(
    (image: HTMLImageElement | null) => {
      if (!image || !measures) return undefined
      let box: Box | undefined
      const measure = () => {
        if (!box || box.width <= 0 || box.height <= 0) return
        const natural =
          image.naturalHeight > 0 ? image.naturalWidth / image.naturalHeight : undefined
        setWidth(drawnWidth(box, aspectRatio ?? natural, getComputedStyle(image).objectFit))
      }
      const unwatch = watchBox(image, (latest) => {
        box = latest
        measure()
      })
      // Only a loaded picture tells its own sides.
      image.addEventListener('load', measure)
      return () => {
        image.removeEventListener('load', measure)
        unwatch()
      }
    },
    [aspectRatio, measures],
  )
  return { bindFrame, width }
}
