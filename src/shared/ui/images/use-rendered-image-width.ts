/*
 * Measures how wide a picture is drawn, so that `sizes` can state it in pixels. The ref callback
 * registers the image with a shared `ResizeObserver`; each resize and each `load` event then
 * recomputes the width from the latest box, the aspect ratio and `object-fit`.
 */
import { useCallback, useState } from 'react'

interface Box {
  width: number
  height: number
}

/** The width after `object-fit`: a cropped image is wider than its box. */
export function renderedWidth(
  box: Box,
  aspectRatio: number | undefined,
  objectFit: string,
): number {
  if (!aspectRatio) return box.width
  const widthAtFullHeight = box.height * aspectRatio
  // At ratio 2, a 100 × 100 box shows a picture 200 wide with its sides cut off.
  if (objectFit === 'cover') return Math.max(box.width, widthAtFullHeight)
  if (objectFit === 'contain' || objectFit === 'scale-down')
    return Math.min(box.width, widthAtFullHeight)
  return box.width
}

/**
 * One callback for each element: registering the same element again replaces the first callback.
 */
const callbacks = new Map<Element, (box: Box) => void>()
let observer: ResizeObserver | undefined

/** All images share one observer. Returns a cleanup function. */
function observeSize(element: Element, onChange: (box: Box) => void): () => void {
  observer ??= new ResizeObserver((entries) => {
    for (const { target, contentRect } of entries) callbacks.get(target)?.(contentRect)
  })
  callbacks.set(element, onChange)
  observer.observe(element)
  return () => {
    observer?.unobserve(element)
    callbacks.delete(element)
    // The observer goes with the last image, and the next registration creates a new one.
    if (callbacks.size > 0) return
    observer?.disconnect()
    observer = undefined
  }
}

/** In CSS pixels. `measureRef` is a ref callback with a cleanup function. */
export function useRenderedImageWidth(aspectRatio: number | undefined, measures: boolean) {
  const [width, setWidth] = useState<number | null>(null)
  const measureRef = useCallback(
    (image: HTMLImageElement | null) => {
      // Without measuring, `width` stays null and the caller keeps its own `sizes`.
      if (!image || !measures) return undefined
      let box: Box | undefined
      const measure = () => {
        // A `load` event can come before the first box, and a hidden image has an empty one. The
        // last width is kept in both cases.
        if (!box || box.width <= 0 || box.height <= 0) return
        const natural =
          image.naturalHeight > 0 ? image.naturalWidth / image.naturalHeight : undefined
        setWidth(renderedWidth(box, aspectRatio ?? natural, getComputedStyle(image).objectFit))
      }
      const unobserve = observeSize(image, (latest) => {
        box = latest
        measure()
      })
      // The natural size is known only after loading.
      image.addEventListener('load', measure)
      return () => {
        image.removeEventListener('load', measure)
        unobserve()
      }
    },
    [aspectRatio, measures],
  )
  return { measureRef, width }
}
