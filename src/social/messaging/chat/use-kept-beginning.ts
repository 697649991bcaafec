import { type RefObject, useEffect, useEffectEvent } from 'react'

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
}
