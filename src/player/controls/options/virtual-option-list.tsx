import { useVirtualizer } from '@tanstack/react-virtual'
import { type KeyboardEvent, useCallback, useEffect, useEffectEvent, useRef } from 'react'
import type { OptionValue, PlayerOption } from './player-option'
import { PlayerOptionItem } from './player-option-item'

interface VirtualOptionListProps {
  scrollElement: HTMLElement | null
  /** The chosen row, which the list opens at. */
  value: OptionValue | null
  options: readonly PlayerOption[]
}

/** Draws only the rows that can be seen. */
export function VirtualOptionList({ scrollElement, value, options }: VirtualOptionListProps) {
  const rows = useRef(new Map<number, HTMLElement>())
  const awaitsFocus = useRef<number>(null)
  const virtualizer = useVirtualizer({
    count: options.length,
    getScrollElement: () => scrollElement,
    estimateSize: () => 44,
    getItemKey: (index) => options[index]?.value ?? index,
    overscan: 8,
  })
  const visible = virtualizer.getVirtualItems()
  const rest = virtualizer.getTotalSize() - (visible.at(-1)?.end ?? 0)

  const showChosen = useEffectEvent(() => {
    const index = options.findIndex((option) => option.value === value)
    if (index < 0) return
    virtualizer.scrollToIndex(index, { align: 'center' })
    const isSearching = document.activeElement instanceof HTMLInputElement
    if (!isSearching) awaitsFocus.current = index
  })
  useEffect(() => {
    if (scrollElement) showChosen()
  }, [scrollElement])

  const mountRow = useCallback(
    (row: HTMLElement | null) => {
      if (!row) return
      virtualizer.measureElement(row)
      const index = Number(row.dataset['index'])
      rows.current.set(index, row)
      if (awaitsFocus.current === index) {
        awaitsFocus.current = null
        focusItem(row)
      }
      return () => {
        rows.current.delete(index)
      }
    },
    [virtualizer],
  )

  function jump(event: KeyboardEvent): void {
    if (event.key !== 'Home' && event.key !== 'End') return
    event.preventDefault()
    const index = event.key === 'Home' ? 0 : options.length - 1
    const row = rows.current.get(index)
    if (row) {
      focusItem(row)
      return
    }
    awaitsFocus.current = index
    virtualizer.scrollToIndex(index)
  }

  return (
    <>
      <div aria-hidden="true" style={{ height: visible[0]?.start ?? 0 }} />
      {visible.map(({ key, index }) => {
        const option = options[index]
        return (
          option && (
            <div key={key} ref={mountRow} data-index={index} role="none">
              <PlayerOptionItem option={option} onKeyDown={jump} />
            </div>
          )
        )
      })}
      <div aria-hidden="true" style={{ height: rest }} />
    </>
  )
}

function focusItem({ firstElementChild: item }: HTMLElement): void {
  if (item instanceof HTMLElement) item.focus()
}
