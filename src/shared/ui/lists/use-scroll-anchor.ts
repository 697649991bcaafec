import { type RefObject, useLayoutEffect, useRef } from 'react'

/**
 * Scroll anchoring for Safari, which has none: keeps the scroll position when items are added at the top of a list.
 * `items` must change with the list.
 */
export function useScrollAnchor(list: RefObject<HTMLElement | null>, items: unknown): void {
  const lastFirstRow = useRef<Element>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: new items may have been added
  useLayoutEffect(() => {
    const previous = lastFirstRow.current
    const first = list.current?.firstElementChild ?? null
    lastFirstRow.current = first
    if (!first || !previous?.isConnected || previous === first) return
    // Lists in dialogs have scroll containers of their own.
    if (CSS.supports('overflow-anchor', 'auto') || !first.closest('main')) return
    const { top } = first.getBoundingClientRect()
    if (top < 0) scrollBy({ top: previous.getBoundingClientRect().top - top, behavior: 'instant' })
  }, [list, items])
}
