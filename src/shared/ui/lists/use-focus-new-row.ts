import { type RefObject, useLayoutEffect } from 'react'
import { firstFocusable, focusWithoutScroll } from '../focus/focus-without-scroll'

/**
 * Somebody who has asked for more of a list by a key waits at the button, and goes on from the first row that comes.
 * `awaited` holds which one that is, and null while nobody waits.
 */
export function useFocusNewRow(
  list: RefObject<HTMLElement | null>,
  awaited: RefObject<number | null> | undefined,
): void {
  useLayoutEffect(() => {
    const row = list.current?.children[awaited?.current ?? -1]
    if (!row || !awaited) return
    awaited.current = null
    focusWithoutScroll(firstFocusable(row))
  })
}
