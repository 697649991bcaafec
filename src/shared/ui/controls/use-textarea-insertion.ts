import { type RefObject, useLayoutEffect, useRef } from 'react'

interface TextRange {
  start?: number | undefined
  end?: number | undefined
}

/**
 * Returns a function that inserts text at the selection, or replaces a range, and moves the caret behind the inserted
 * text. That function returns the caret's position, or null when nothing could be inserted.
 */
export function useTextareaInsertion(
  textarea: RefObject<HTMLTextAreaElement | null>,
  text: string,
  setText: (text: string) => void,
): (inserted: string, range?: TextRange) => number | null {
  const pendingCaret = useRef<number | null>(null)

  // biome-ignore lint/correctness/useExhaustiveDependencies: the caret moves once the text has changed
  useLayoutEffect(() => {
    if (pendingCaret.current === null) return
    if (textarea.current) placeCaret(textarea.current, pendingCaret.current)
    pendingCaret.current = null
  }, [text])

  return (inserted, range = {}) => {
    const area = textarea.current
    if (!area || area.disabled) return null
    const { start = area.selectionStart, end = area.selectionEnd } = range
    const next = text.slice(0, start) + inserted + text.slice(end)
    const caret = start + inserted.length
    if (next === text) {
      placeCaret(area, caret)
      return caret
    }
    pendingCaret.current = caret
    setText(next)
    return caret
  }
}

function placeCaret(area: HTMLTextAreaElement, caret: number): void {
  area.focus({ preventScroll: true })
  area.setSelectionRange(caret, caret)
}
