import { useEffect, useEffectEvent, useState } from 'react'
import { useMediaQuery } from './use-media-query'

/**
 * A whole number on its way to its value: from 0 at first, later from wherever it stands. Viewers who want no motion get
 * the value at once.
 */
export function useCountUp(value: number, duration: number, easing: string): number {
  const isStill = useMediaQuery('(prefers-reduced-motion: reduce)')
  const [count, setCount] = useState(0)
  const countNow = useEffectEvent(() => count)

  useEffect(() => {
    if (isStill) return
    const first = countNow()
    // It moves nothing: the browser only reckons how far the easing has come.
    const course = new KeyframeEffect(null, null, { duration, easing, fill: 'forwards' })
    const clock = new Animation(course)
    clock.play()
    const draw = () => {
      const progress = course.getComputedTiming().progress ?? 0
      setCount(Math.round(first + (value - first) * progress))
      if (progress < 1) frame = requestAnimationFrame(draw)
    }
    let frame = requestAnimationFrame(draw)
    return () => {
      cancelAnimationFrame(frame)
      clock.cancel()
    }
  }, [value, duration, easing, isStill])

  return isStill ? value : count
}
