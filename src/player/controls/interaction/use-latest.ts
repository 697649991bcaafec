import { type RefObject, useLayoutEffect, useRef } from 'react'

/** The latest value, for timers and event listeners that outlive the render. */
export function useLatest<Value>(value: Value): Readonly<RefObject<Value>> {
  const latest = useRef(value)
  useLayoutEffect(() => {
    latest.current = value
  })
  return latest
}
