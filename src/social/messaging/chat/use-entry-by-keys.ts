import { type RefObject, useEffect, useRef } from 'react'

/** Takes somebody who has opened a chat by keys into its field, once one can write there. */
export function useEntryByKeys(
  field: RefObject<HTMLTextAreaElement | null>,
  canWrite: boolean,
): void {
  const isExpected = useRef(false)
  useEffect(() => {
    // Only keys leave a mark on what they have pressed.
    isExpected.current = document.activeElement?.matches(':focus-visible') ?? false
  }, [])
  useEffect(() => {
    if (!canWrite || !isExpected.current) return
    isExpected.current = false
    field.current?.focus({ preventScroll: true })
  }, [field, canWrite])
}
