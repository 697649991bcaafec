import { type RefObject, useLayoutEffect } from 'react'
import { firstFocusable, focusWithoutScroll } from '../focus/focus-without-scroll'

/**
 * After the next page was requested by keyboard, moves the focus from the button to the first new row as soon as that
 * is rendered. `newRowIndex` is null when there is nothing to focus.
 */
export function useFocusNewRow(
  list: RefObject<HTMLElement | null>,
  newRowIndex: RefObject<number | null> | undefined,
): void {
  useLayoutEffect(() => {
    const row = list.current?.children[newRowIndex?.current ?? -1]
    if (!row || !newRowIndex) return
    newRowIndex.current = null
    focusWithoutScroll(firstFocusable(row))
  })
}
