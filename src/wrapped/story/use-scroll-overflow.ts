/*
 * Tells whether the content of a box is taller than the box, and keeps the answer current as
 * either changes size. The caller has to attach both refs, or nothing is measured.
 */
import { useLayoutEffect, useRef, useState } from 'react'

export function useScrollOverflow() {
  const viewport = useRef<HTMLDivElement>(null)
  const content = useRef<HTMLDivElement>(null)
  const [scrollable, setScrollable] = useState(false)

  useLayoutEffect(() => {
    const [outer, inner] = [viewport.current, content.current]
    if (!outer || !inner) return
    const measure = () => setScrollable(outer.scrollHeight > outer.clientHeight)
    // Both are observed, because growing content need not resize the box around it. Observing also
    // reports once at the start, which gives the first measurement.
    const observer = new ResizeObserver(measure)
    observer.observe(outer)
    observer.observe(inner)
    return () => observer.disconnect()
  }, [])
  return { viewport, content, scrollable }
}
