import { useCallback, useEffect, useRef, useState } from 'react'

const visibleMs = 600

/** State that stays visible for a moment after each trigger. */
export function useTransientVisual<Value extends object>(initial: Value) {
  const [visual, setVisual] = useState({ ...initial, visible: false })
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const trigger = useCallback((value: Value) => {
    setVisual({ ...value, visible: true })
    clearTimeout(timer.current)
    timer.current = setTimeout(
      () => setVisual((shown) => ({ ...shown, visible: false })),
      visibleMs,
    )
  }, [])
  useEffect(() => () => clearTimeout(timer.current), [])
  return [visual, trigger] as const
}
