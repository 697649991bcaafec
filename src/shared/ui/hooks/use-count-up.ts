import { useEffect, useEffectEvent, useState } from 'react'
import { useMediaQuery } from './use-media-query'

/**
 * Animates a whole number: first from 0, later from the number shown. With reduced motion it returns the value at
 * once.
 */
export function useCountUp(value: number, duration: number, easing: string): number {
  const isMotionReduced = useMediaQuery('(prefers-reduced-motion: reduce)')
  const [count, setCount] = useState(0)
  const currentCount = useEffectEvent(() => count)

  useEffect(() => {
    if (isMotionReduced) return
    const start = currentCount()
    // Animates no element: the browser only computes the easing.
    const effect = new KeyframeEffect(null, null, { duration, easing, fill: 'forwards' })
    const animation = new Animation(effect)
    animation.play()
    const update = () => {
      const progress = effect.getComputedTiming().progress ?? 0
      setCount(Math.round(start + (value - start) * progress))
      if (progress < 1) frame = requestAnimationFrame(update)
    }
    let frame = requestAnimationFrame(update)
    return () => {
      cancelAnimationFrame(frame)
      animation.cancel()
    }
  }, [value, duration, easing, isMotionReduced])

  return isMotionReduced ? value : count
}
