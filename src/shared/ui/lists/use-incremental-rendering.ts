import { useEffect, useState } from 'react'

const itemsPerFrame = 4

/**
 * Returns how many items of a list to render. The first `initialCount` replace the skeleton at once; further items
 * are added a few per frame, because rendering a whole page of them makes scrolling stutter on phones.
 */
export function useIncrementalRendering(length: number, initialCount: number): number {
  const [rendered, setRendered] = useState(length)
  // For a list that has just loaded or was replaced. While it loads, its length is 0.
  const next = Math.min(rendered || initialCount, length)
  if (length > 0 && next !== rendered) setRendered(next)
  useEffect(() => {
    if (rendered >= length) return
    const frame = requestAnimationFrame(() =>
      setRendered(Math.min(rendered + itemsPerFrame, length)),
    )
    return () => cancelAnimationFrame(frame)
  }, [rendered, length])
  return Math.min(rendered, length)
}
