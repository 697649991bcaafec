import { type RefObject, useEffect, useRef } from 'react'

/** Only keys leave a mark on what they have pressed; text fields have it always. */
const pressedByKeys = ':focus-visible:not(input, textarea)'

/** After a chat has been opened by keys, puts the focus into its field as soon as that can be written in. */
export function useComposerAutofocus(
  field: RefObject<HTMLTextAreaElement | null>,
  canWrite: boolean,
): void {
  const isOpenedByKeys = useRef(false)
  const isOver = useRef(false)
  useEffect(() => {
    isOpenedByKeys.current ||= document.activeElement?.matches(pressedByKeys) ?? false
    if (!canWrite || isOver.current) return
    isOver.current = true
    const isWriting = document.activeElement?.matches('input, textarea')
    if (isOpenedByKeys.current && !isWriting) field.current?.focus({ preventScroll: true })
  }, [field, canWrite])
}
