import { useEffect, useEffectEvent, useRef } from 'react'

interface LoadMore {
  hasMore: boolean
  /** While anything of the list loads, a call for more would come to nothing. */
  isLoading: boolean
  loadMore: () => void
}

/** So near to the end of what is there, more is asked for. */
const rootMargin = '300px'

/** Marks the end of a list: shortly before it comes into view, more is asked for. */
export function useLoadMoreSentinel({ hasMore, isLoading, loadMore }: LoadMore) {
  const sentinel = useRef<HTMLDivElement>(null)
  const handleReached = useEffectEvent(loadMore)
  useEffect(() => {
    if (!sentinel.current || !hasMore || isLoading) return
    // A new observer reports once where the end stands; so a short page is followed by the next one.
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
