import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react'

/** The first `length` letters of a field stay as they are: whoever writes over them does so behind them. */
export function useKeptBeginning(
  field: RefObject<HTMLTextAreaElement | null>,
  length: number,
): void {
  const leaveBeginning = useEffectEvent((area: HTMLTextAreaElement) => {
    if (area.selectionStart >= length) return
    const end = Math.max(length, area.selectionEnd)
    const rest = area.value.length - end
    area.setSelectionRange(length, end)
    const follow = () => {
      const caret = area.value.length - rest
      // Phones' keyboards leave it where they meant to write.
      if (area.selectionStart < length) area.setSelectionRange(caret, caret)
    }
    area.addEventListener('input', follow, { once: true })
  })
  useEffect(() => {
    const area = field.current
    if (!area) return
    const leave = () => leaveBeginning(area)
    area.addEventListener('beforeinput', leave)
    return () => area.removeEventListener('beforeinput', leave)
  }, [field])
  useKeptCaret(field, length)
}

/** Once the beginning has gone, the caret is still where it was in the rest. */
function useKeptCaret(field: RefObject<HTMLTextAreaElement | null>, length: number): void {
  /** How far the selection's two ends are from the end of the text. */
  const selection = useRef({ start: 0, end: 0 })
  useEffect(() => {
    const follow = () => {
      const area = field.current
      if (!area) return
      const { value, selectionStart, selectionEnd } = area
      selection.current = {
        start: value.length - selectionStart,
        end: value.length - selectionEnd,
      }
    }
    document.addEventListener('selectionchange', follow)
    return () => document.removeEventListener('selectionchange', follow)
  }, [field])
  useLayoutEffect(() => {
    const area = field.current
    // Safari gives a field the focus with its selection.
    if (!area || area !== document.activeElement) return
    const placeOf = (rest: number) => Math.max(length, area.value.length - rest)
    area.setSelectionRange(placeOf(selection.current.start), placeOf(selection.current.end))
  }, [field, length])
}
