/*
 * Keeps a row's scroll position in the history state and tracks whether the row can scroll further
 * either way. One effect restores and saves the position under the location key and the row's
 * name; another measures the row on scrolling, on resizing and when its children change, at most
 * once a frame. The returned ref has to be on the row at the first render, since the measuring
 * effect runs only on mount.
 */
import { useEffect, useLayoutEffect, useRef, useState } from 'react'
import { useLocation } from 'react-router'
import { getHistoryState, setHistoryState } from '@/shared/ui/history-state'

/** Both false until the row has been measured. */
interface ScrollRange {
  canScrollLeft: boolean
  canScrollRight: boolean
}

const notMeasured: ScrollRange = { canScrollLeft: false, canScrollRight: false }

/**
 * One pixel of tolerance absorbs fractional positions. With a content width of 1000 and 400
 * visible, the row ends at 600; at 599.5 the test is 599.5 < 599, so the right end counts as
 * reached.
 */
function scrollRangeOf({ scrollLeft, scrollWidth, clientWidth }: HTMLElement): ScrollRange {
  return {
    canScrollLeft: scrollLeft > 1,
    canScrollRight: scrollLeft < scrollWidth - clientWidth - 1,
  }
}

export function useShelfScroll(name: string | undefined) {
  const ref = useRef<HTMLUListElement>(null)
  const [range, setRange] = useState(notMeasured)
  const { key } = useLocation()
  // A layout effect runs before the browser paints, so the row doesn't show at its start and then
  // jump.
  useLayoutEffect(() => {
    const row = ref.current
    if (!row || !name) return
    const savePosition = () => setHistoryState(key, name, row.scrollLeft)
    const left = getHistoryState<number>(key, name)
    // The row was scrolled before hydration, or before a link to the same page created a new history entry.
    if (row.scrollLeft > 0) savePosition()
    else if (left) row.scrollTo({ left, behavior: 'instant' })
    row.addEventListener('scroll', savePosition, { passive: true })
    return () => row.removeEventListener('scroll', savePosition)
  }, [key, name])

  useEffect(() => {
    const row = ref.current
    if (!row) return
    let frame = 0
    const measure = () => {
      frame = 0
      const next = scrollRangeOf(row)
      // Keeping the old object when neither flag has changed spares a render for each frame of
      // scrolling.
      setRange((current) =>
        current.canScrollLeft === next.canScrollLeft &&
        current.canScrollRight === next.canScrollRight
          ? current
          : next,
      )
    }
    // A nonzero `frame` means that a measurement is already queued, so further events before it
    // runs add nothing.
    const measureSoon = () => {
      frame ||= requestAnimationFrame(measure)
    }
    // The first measurement: an observer reports every element once.
    const resizeObserver = new ResizeObserver(measureSoon)
    // A child that grows changes `scrollWidth` but not the row's own size, so the children are
    // observed too. Starting over drops removed children, and the first report of each observed
    // element brings a new measurement.
    const observeSizes = () => {
      resizeObserver.disconnect()
      for (const element of [row, ...row.children]) resizeObserver.observe(element)
    }
    const childObserver = new MutationObserver(observeSizes)
    observeSizes()
    childObserver.observe(row, { childList: true })
    row.addEventListener('scroll', measureSoon, { passive: true })
    return () => {
      cancelAnimationFrame(frame)
      row.removeEventListener('scroll', measureSoon)
      childObserver.disconnect()
      resizeObserver.disconnect()
    }
  }, [])

  /** Scrolls by one visible width. */
  const scroll = (direction: 'left' | 'right') => {
    const row = ref.current
    if (!row) return
    const isMotionReduced = matchMedia('(prefers-reduced-motion: reduce)').matches
    row.scrollBy({
      left: direction === 'left' ? -row.clientWidth : row.clientWidth,
      behavior: isMotionReduced ? 'instant' : 'smooth',
    })
  }
  return { ref, ...range, scroll }
}
