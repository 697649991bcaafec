import { useVirtualizer } from '@tanstack/react-virtual'
import {
  type KeyboardEvent,
  useCallback,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
} from 'react'
import type { OptionValue, PlayerOption } from './player-option'

/** Virtualizes a long list and keeps the focus on a rendered row. */
export function useVirtualRows(
  scrollElement: HTMLElement | null,
  options: readonly PlayerOption[],
  /** The selected option, to which the list scrolls first. */
  value: OptionValue | null,
) {
  const rows = useRef(new Map<number, HTMLElement>())
  /** The row to focus as soon as it is rendered. */
  const pendingFocusIndex = useRef<number>(null)
  const virtualizer = useVirtualizer({
    count: options.length,
    getScrollElement: () => scrollElement,
    estimateSize: () => 44,
    getItemKey: (index) => options[index]?.value ?? index,
    overscan: 8,
  })
  const visible = virtualizer.getVirtualItems()

  const focusPendingRow = useCallback(() => {
    const row = rows.current.get(pendingFocusIndex.current ?? -1)
    if (!row) return
    pendingFocusIndex.current = null
    const item = row.firstElementChild as HTMLElement | null
    item?.focus({ preventScroll: true })
  }, [])
  useLayoutEffect(focusPendingRow)

  function focusRow(index: number): void {
    pendingFocusIndex.current = index
    focusPendingRow()
  }

  const showSelected = useEffectEvent(() => {
    const index = options.findIndex((option) => option.value === value)
    if (index < 0) return
    virtualizer.scrollToIndex(index, { align: 'center' })
    const isSearching = document.activeElement instanceof HTMLInputElement
    if (!isSearching) focusRow(index)
  })
  useEffect(() => {
    if (scrollElement) showSelected()
  }, [scrollElement])

  const mountRow = useCallback(
    (row: HTMLElement | null) => {
      if (!row) return
      virtualizer.measureElement(row)
      const index = Number(row.dataset['index'])
      rows.current.set(index, row)
      return () => {
        rows.current.delete(index)
        const { range } = virtualizer
        // When the focused row is unmounted by scrolling, the focus moves to the nearest visible row instead of
        // leaving the menu.
        if (range && row.contains(document.activeElement)) {
          pendingFocusIndex.current ??= Math.min(Math.max(index, range.startIndex), range.endIndex)
        }
      }
    },
    [virtualizer],
  )

  /** The menu's own Home and End keys only reach rendered rows. */
  function handleKeyDown(event: KeyboardEvent): void {
    if (event.key !== 'Home' && event.key !== 'End') return
    event.preventDefault()
    const index = event.key === 'Home' ? 0 : options.length - 1
    virtualizer.scrollToIndex(index)
    focusRow(index)
  }

  return {
    visible,
    /** The heights of the rows that aren't rendered, in pixels. */
    above: visible[0]?.start ?? 0,
    below: virtualizer.getTotalSize() - (visible.at(-1)?.end ?? 0),
    mountRow,
    handleKeyDown,
  }
}
