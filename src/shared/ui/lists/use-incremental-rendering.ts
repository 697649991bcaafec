import { useEffect, useState } from 'react'

const portion = 4

/**
 * How many of a list's items to draw. What the list begins with is drawn at once, so that nothing collapses when
 * it comes; what is added comes in portions, one a frame: a whole page of them would make a phone stutter in the
 * middle of a scroll.
 */
export function useIncrementalRendering(length: number, beginning: number): number {
  const [drawn, setDrawn] = useState(length)
  // The list has come, or it is another one. While it loads there is nothing to count.
  const kept = Math.min(drawn || beginning, length)
  if (length > 0 && kept !== drawn) setDrawn(kept)
  useEffect(() => {
    if (drawn >= length) return
    const frame = requestAnimationFrame(() => setDrawn(Math.min(drawn + portion, length)))
    return () => cancelAnimationFrame(frame)
  }, [drawn, length])
  return Math.min(drawn, length)
}
