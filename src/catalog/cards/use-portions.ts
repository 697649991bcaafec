import { useEffect, useState } from 'react'

const portion = 8

/**
 * How many of a list's items to draw. What the list begins with is drawn at once; what is added comes in portions,
 * one a frame: a whole page of cards would make a phone stutter in the middle of a scroll.
 */
export function usePortions(length: number): number {
  const [drawn, setDrawn] = useState(length)
  // Another list, or the same one read anew. While it loads there is nothing to count.
  if (length > 0 && length < drawn) setDrawn(length)
  useEffect(() => {
    if (drawn >= length) return
    const frame = requestAnimationFrame(() => setDrawn(Math.min(drawn + portion, length)))
    return () => cancelAnimationFrame(frame)
  }, [drawn, length])
  return Math.min(drawn, length)
}
