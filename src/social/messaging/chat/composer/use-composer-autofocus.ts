import { type RefObject, useEffect, useRef } from 'react'

/** Text fields always match `:focus-visible`; other elements match it only after keyboard use. */
const keyboardFocused = ':focus-visible:not(input, textarea)'

/** Focuses the text field when the chat was opened with the keyboard, as soon as the field is enabled. */
export function useComposerAutofocus(
  field: RefObject<HTMLTextAreaElement | null>,
  isEnabled: boolean,
): void {
  const isOpenedByKeyboard = useRef(false)
  const isDone = useRef(false)
  useEffect(() => {
    isOpenedByKeyboard.current ||= document.activeElement?.matches(keyboardFocused) ?? false
    if (!isEnabled || isDone.current) return
    isDone.current = true
    const isTyping = document.activeElement?.matches('input, textarea')
    if (isOpenedByKeyboard.current && !isTyping) field.current?.focus({ preventScroll: true })
  }, [field, isEnabled])
}
