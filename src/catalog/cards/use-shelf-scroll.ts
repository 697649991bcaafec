import { useEffect, useLayoutEffect, useRef, useState } from 'react'
import { useLocation } from 'react-router'
import { getHistoryState, setHistoryState } from '@/shared/ui/history-state'

/** Both false until the row has been measured. */
interface Reach {
  canScrollLeft: boolean
  canScrollRight: boolean
}

const nowhere: Reach = { canScrollLeft: false, canScrollRight: false }

function reachOf({ scrollLeft, scrollWidth, clientWidth }: HTMLElement): Reach {
  return {
    canScrollLeft: scrollLeft > 1,
    canScrollRight: scrollLeft < scrollWidth - clientWidth - 1,
  }
}

export function useShelfScroll(name: string | undefined) {
  const ref = useRef<HTMLUListElement>(null)
  const [reach, setReach] = useState(nowhere)
  const { key } = useLocation()
  useLayoutEffect(() => {
    const row = ref.current
    if (!row || !name) return
    const follow = () => setHistoryState(key, name, row.scrollLeft)
    const left = getHistoryState<number>(key, name)
    // The row was scrolled before hydration, or before a link to the same page created a new history entry.
    if (row.scrollLeft > 0) follow()
    else if (left) row.scrollTo({ left, behavior: 'instant' })
    row.addEventListener('scroll', follow, { passive: true })
    return () => row.removeEventListener('scroll', follow)
  }, [key, name])

  useEffect(() => {
    const row = ref.current
    if (!row) return
    let frame = 0
    const measure = () => {
      frame = 0
      const next = reachOf(row)
      setReach((known) =>
        known.canScrollLeft === next.canScrollLeft && known.canScrollRight === next.canScrollRight
          ? known
          : next,
      )
    }
    const measureSoon = () => {
      frame ||= requestAnimationFrame(measure)
    }
    // The first measurement: an observer reports every element once.
    const sizes = new ResizeObserver(measureSoon)
    const watchSizes = () => {
      sizes.disconnect()
      for (const element of [row, ...row.children]) sizes.observe(element)
    }
    const children = new MutationObserver(watchSizes)
    watchSizes()
    children.observe(row, { childList: true })
    row.addEventListener('scroll', measureSoon, { passive: true })
    return () => {
      cancelAnimationFrame(frame)
      row.removeEventListener('scroll', measureSoon)
      children.disconnect()
      sizes.disconnect()
    }
  }, [])

  /** Scrolls by one visible width. */
  const scroll = (direction: 'left' | 'right') => {
    const row = ref.current
    if (!row) return
    const isStill = matchMedia('(prefers-reduced-motion: reduce)').matches
    row.scrollBy({
      left: direction === 'left' ? -row.clientWidth : row.clientWidth,
      behavior: isStill ? 'instant' : 'smooth',
    })
  }
  return { ref, ...reach, scroll }
}
