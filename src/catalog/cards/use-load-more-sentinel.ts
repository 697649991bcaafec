import { useEffect, useEffectEvent, useRef } from 'react'

interface LoadMore {
  hasMore: boolean
  /** Loading more has no effect while the list is loading. */
  isLoading: boolean
  loadMore: () => void
}

/** The distance from the end of the list at which the next page is loaded. */
const rootMargin = '300px'

/** The ref of an element at the end of a list, which loads the next page for infinite scroll. */
export function useLoadMoreSentinel({ hasMore, isLoading, loadMore }: LoadMore) {
  const sentinel = useRef<HTMLDivElement>(null)
  const handleReached = useEffectEvent(loadMore)
  useEffect(() => {
    if (!sentinel.current || !hasMore || isLoading) return
    // A new observer always reports once, so after a short page the next one is loaded.
    const observer = new IntersectionObserver(
      ([entry]) => {
        if (entry?.isIntersecting) handleReached()
      },
      { rootMargin },
    )
    observer.observe(sentinel.current)
    return () => observer.disconnect()
  }, [hasMore, isLoading])
  return sentinel
}
