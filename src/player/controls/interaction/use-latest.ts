import { type RefObject, useLayoutEffect, useRef } from 'react'

/** For timers and events that outlive the drawing that began them. */
export function useLatest<Value>(value: Value): Readonly<RefObject<Value>> {
  const latest = useRef(value)
  useLayoutEffect(() => {
    latest.current = value
  })
  return latest
}
