import { useEffect, useState } from 'react'

/** The value as it was when it last stayed the same for the whole delay, in milliseconds. */
export function useDebouncedValue<Value>(value: Value, delay = 300): Value {
  const [settled, setSettled] = useState(value)
  useEffect(() => {
    const timer = setTimeout(() => setSettled(value), delay)
    return () => clearTimeout(timer)
  }, [value, delay])
  return settled
}
