import { startTransition, useEffect, useRef, useState } from 'react'
import type { AnimeListLayoutProps } from './anime-list-layout'

/** Whole rows, with two, three or four columns. */
const step = 12
/** The number of cards to render above and below the viewport. */
const margin = 3 * step

type VirtualCardGridProps<Item extends object> = Pick<
  AnimeListLayoutProps<Item>,
  'items' | 'keyOf' | 'renderItem'
>

/**
 * A virtualized grid for thousands of titles. The padding takes the place of the other cards, so that scroll
 * restoration works.
 */
export function VirtualCardGrid<Item extends object>(props: VirtualCardGridProps<Item>) {
  const { items, keyOf, renderItem } = props
  const { length } = items
  const grid = useRef<HTMLUListElement>(null)
  const [first, setFirst] = useState(0)
  const [last, setLast] = useState(margin)
  useEffect(() => {
    const updateRange = () => {
      if (!grid.current) return
      const { top, height } = grid.current.getBoundingClientRect()
      const stepAt = (y: number) => ((y - top) / height) * (length / step)
      startTransition(() => {
        setFirst(Math.max(0, Math.floor(stepAt(0)) * step - margin))
        setLast(Math.ceil(stepAt(innerHeight)) * step + margin)
      })
    }
    updateRange()
    const controller = new AbortController()
    const { signal } = controller
    addEventListener('scroll', updateRange, { passive: true, signal })
    addEventListener('resize', updateRange, { signal })
    return () => controller.abort()
  }, [length])
  const paddingFor = (cards: number) => `calc(${Math.max(0, cards)} / var(--columns) * var(--row))`
  return (
    <ul
      ref={grid}
      className="grid-cards"
      // A scroll anchor that exists before its card is rendered.
      data-item="all"
      style={{ paddingBlock: `${paddingFor(first)} ${paddingFor(length - last)}` }}
    >
      {items.slice(first, last).map((item, index) => {
        const key = keyOf(item)
        return (
          <li key={key} data-item={key} aria-posinset={first + index + 1} aria-setsize={length}>
            {renderItem(item)}
          </li>
        )
      })}
    </ul>
  )
}
