import { type ReactNode, useEffect, useRef, useState } from 'react'

/** How high those items are that are far from the screen: who comes back to a list finds it as long as it was. */
const heights = new WeakMap<object, number>()

/** About a page of posts either way: what is shorter is drawn whole, and can be searched in. */
const near = '10000px'

interface LongListItemProps {
  /** The record that is shown, as the cache holds it. */
  item: object
  /** By which who comes back finds it again. */
  name: string | number
  children: ReactNode
}

/** An item of a list that can grow long. Far from the screen only its place is left. */
export function VirtualizedListItem({ item, name, children }: LongListItemProps) {
  const place = useRef<HTMLLIElement>(null)
  const [height, setHeight] = useState(() => heights.get(item))
  useEffect(() => {
    if (!place.current) return
    const observer = new IntersectionObserver(
      ([entry]) => {
        if (!entry) return
        // Home and End lead far away from the focus, and Tab goes on from there.
        const isHeld = entry.target.contains(document.activeElement)
        if (entry.isIntersecting || isHeld) heights.delete(item)
        else heights.set(item, entry.boundingClientRect.height)
        setHeight(heights.get(item))
      },
      // In a frame, as Telegram's web version has it, the margin counts only for a root that is named.
      { root: document, rootMargin: near },
    )
    observer.observe(place.current)
    return () => observer.disconnect()
  }, [item])
  return (
    <li ref={place} data-item={name} style={{ height }}>
      {height === undefined && children}
    </li>
  )
}
