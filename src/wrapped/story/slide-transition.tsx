import { Activity, useCallback, useEffect, useEffectEvent, useRef, useState } from 'react'
import type { WrappedSlide } from './build-wrapped-slides'

const fadeMs = 250

interface FadingSlideProps {
  slide: WrappedSlide
  /** Is made ready, unseen, while the slide is read. */
  next: WrappedSlide | undefined
}

/** Shows the slide and has it read out. When it becomes another one, the last one fades away first. */
export function SlideTransition({ slide, next }: FadingSlideProps) {
  const [shown, setShown] = useState(slide)
  const stage = useRef<HTMLDivElement>(null)
  const leaving = shown.key === slide.key ? null : shown

  // Not by the style sheet, which stills everything for those who want no motion: they see the slides fade, too.
  const enter = useCallback((element: HTMLDivElement | null) => {
    stage.current = element
    element?.animate({ opacity: [0, 1] }, fadeMs)
  }, [])

  const showSlide = useEffectEvent(() => setShown(slide))
  useEffect(() => {
    const fading =
      leaving && stage.current?.animate({ opacity: 0 }, { duration: fadeMs, fill: 'forwards' })
    if (!fading) return
    // If the story is turned on meanwhile, the newest slide is shown.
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
          <div ref={key === current.key ? enter : null} className="absolute inset-0">
            {node}
          </div>
        </Activity>
      ))}
    </div>
  )
}
