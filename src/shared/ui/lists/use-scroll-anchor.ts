import { type RefObject, useLayoutEffect, useRef } from 'react'

/**
 * Leaves the page where one reads when a list gets new items at its top. All browsers do so by themselves, but for
 * Safari. `items` change with the list.
 */
export function useScrollAnchor(list: RefObject<HTMLElement | null>, items: unknown): void {
  const lastFirst = useRef<Element>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: they say when there may be new ones
  useLayoutEffect(() => {
    const known = lastFirst.current
    const first = list.current?.firstElementChild ?? null
    lastFirst.current = first
    if (!first || !known?.isConnected || known === first) return
    // A dialog scrolls by itself.
    if (CSS.supports('overflow-anchor', 'auto') || !first.closest('main')) return
    const { top } = first.getBoundingClientRect()
    if (top < 0) scrollBy({ top: known.getBoundingClientRect().top - top, behavior: 'instant' })
  }, [list, items])
}
