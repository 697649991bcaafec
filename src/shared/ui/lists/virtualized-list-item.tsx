import { type ReactNode, useEffect, useRef, useState } from 'react'

/** Heights of the items that are not rendered. They outlive the list, for scroll restoration. */
const heights = new WeakMap<object, number>()

/** About one page of posts: shorter lists are rendered completely, which keeps find-in-page working. */
const renderMargin = '10000px'

interface VirtualizedListItemProps {
  /** The record in the query cache. */
  item: object
  /** Identifies the item for scroll restoration. */
  name: string | number
  children: ReactNode
}

/** An item of a long list. Far from the viewport only an empty element of the same height is left. */
export function VirtualizedListItem({ item, name, children }: VirtualizedListItemProps) {
  const element = useRef<HTMLLIElement>(null)
  const [height, setHeight] = useState(() => heights.get(item))
  useEffect(() => {
    if (!element.current) return
    const observer = new IntersectionObserver(
      ([entry]) => {
        if (!entry) return
        // After a jump with Home or End, Tab still continues from the focused element.
        const hasFocus = entry.target.contains(document.activeElement)
        if (entry.isIntersecting || hasFocus) heights.delete(item)
        else heights.set(item, entry.boundingClientRect.height)
        setHeight(heights.get(item))
      },
      // In an iframe, as in Telegram's web version, `rootMargin` only works with an explicit root.
      { root: document, rootMargin: renderMargin },
    )
    observer.observe(element.current)
    return () => observer.disconnect()
  }, [item])
  return (
    <li ref={element} data-item={name} style={{ height }}>
      {height === undefined && children}
    </li>
  )
}
