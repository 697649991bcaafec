import { Activity, useCallback, useEffect, useEffectEvent, useRef, useState } from 'react'
import type { WrappedSlide } from './build-wrapped-slides'

const fadeMs = 250

interface SlideTransitionProps {
  slide: WrappedSlide
  /** Rendered hidden, so that it appears at once. */
  next: WrappedSlide | undefined
}

/** Shows a slide in a live region. The previous one fades out first. */
export function SlideTransition({ slide, next }: SlideTransitionProps) {
  const [shown, setShown] = useState(slide)
  const stage = useRef<HTMLDivElement>(null)
  const leaving = shown.key === slide.key ? null : shown

  // Not in CSS, which disables all animations for reduced motion: the fade is kept.
  const fadeIn = useCallback((element: HTMLDivElement | null) => {
    stage.current = element
    element?.animate({ opacity: [0, 1] }, fadeMs)
  }, [])

  const showSlide = useEffectEvent(() => setShown(slide))
  useEffect(() => {
    const fading =
      leaving && stage.current?.animate({ opacity: 0 }, { duration: fadeMs, fill: 'forwards' })
    if (!fading) return
    // If the viewer has moved on meanwhile, the newest slide is shown.
    fading.onfinish = () => showSlide()
    return () => {
      fading.onfinish = null
      fading.reverse()
    }
  }, [leaving])

  const current = leaving ? shown : slide
  const following = leaving ? slide : next
  return (
    <div aria-live="polite">
      {[current, ...(following ? [following] : [])].map(({ key, node }) => (
        <Activity key={key} mode={key === current.key ? 'visible' : 'hidden'}>
          <div ref={key === current.key ? fadeIn : null} className="absolute inset-0">
            {node}
          </div>
        </Activity>
      ))}
    </div>
  )
}
