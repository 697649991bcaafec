/*
 * Passes a value on once it has stayed unchanged for `delay`: changes at 0 and 200 ms appear once,
 * at 500.
 */
import { useEffect, useState } from 'react'

/** `delay` is in milliseconds. */
export function useDebouncedValue<Value>(value: Value, delay = 300): Value {
  const [debounced, setDebounced] = useState(value)
  useEffect(() => {
    const timer = setTimeout(() => setDebounced(value), delay)
    return () => clearTimeout(timer)
  }, [value, delay])
  return debounced
}
