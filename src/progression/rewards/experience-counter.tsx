import { useEffect, useEffectEvent, useState } from 'react'
import { useMediaQuery } from '@/shared/ui/use-media-query'
import { formatRuNumber } from '../appearance'

const duration = 600

/** How far a count has come after a part of its time: quick at first, then slower. */
const easeOut = (part: number) => 1 - (1 - part) ** 3

const format = (amount: number) => `+${formatRuNumber(amount)} XP`

/** Points that count up to their number. */
export function ExperienceCounter({ value }: { value: number }) {
  const isStill = useMediaQuery('(prefers-reduced-motion: reduce)')
  const [count, setCount] = useState(0)
  const countNow = useEffectEvent(() => count)

  useEffect(() => {
    if (isStill) return
    const first = countNow()
    const start = performance.now()
    const draw = () => {
      const part = Math.min(1, (performance.now() - start) / duration)
      setCount(Math.round(first + (value - first) * easeOut(part)))
      if (part < 1) frame = requestAnimationFrame(draw)
    }
    let frame = requestAnimationFrame(draw)
    return () => cancelAnimationFrame(frame)
  }, [value, isStill])

  return (
    // Whoever listens to the page hears the whole amount, once.
    <span role="img" aria-label={format(value)} className="num">
      {format(isStill ? value : count)}
    </span>
  )
}
