import { type Ref, type RefCallback, type RefObject, useCallback } from 'react'

/** Passes an element to the component's own ref and to the ref of its caller. */
export function useMergedRef<Value>(
  own: RefObject<Value | null>,
  forwarded: Ref<Value> | undefined,
): RefCallback<Value> {
  return useCallback(
    (element) => {
      own.current = element
      if (typeof forwarded === 'function') forwarded(element)
      else if (forwarded) forwarded.current = element
    },
    [own, forwarded],
  )
}
