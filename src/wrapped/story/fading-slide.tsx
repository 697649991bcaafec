import { useCallback, useEffect, useRef, useState } from 'react'
import type { WrappedSlide } from './build-wrapped-slides'

const fadeMs = 250

/** Shows the slide. When it becomes another one, the last one fades away first. */
export function FadingSlide({ slide }: { slide: WrappedSlide }) {
  const [shown, setShown] = useState(slide)
  const stage = useRef<HTMLDivElement>(null)
  const isLeaving = shown.key !== slide.key

  // Not by the style sheet, which stills everything for those who want no motion: they see the slides fade, too.
  const enter = useCallback((element: HTMLDivElement | null) => {
    stage.current = element
    element?.animate({ opacity: [0, 1] }, fadeMs)
  }, [])

  useEffect(() => {
    const fading =
      isLeaving && stage.current?.animate({ opacity: 0 }, { duration: fadeMs, fill: 'forwards' })
    if (!fading) return
    fading.onfinish = () => setShown(slide)
    return () => {
      fading.onfinish = null
      fading.reverse()
    }
  }, [isLeaving, slide])

  const { key, node } = isLeaving ? shown : slide
  return (
    <div key={key} ref={enter} className="absolute inset-0">
      {node}
    </div>
  )
}
