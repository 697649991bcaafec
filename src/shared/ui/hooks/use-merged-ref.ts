import { type Ref, type RefCallback, type RefObject, useCallback } from 'react'

/** One reference for an element that both its component and the caller want to hold. */
export function useMergedRef<Held>(
  own: RefObject<Held | null>,
  callers: Ref<Held> | undefined,
): RefCallback<Held> {
  return useCallback(
    (element) => {
      own.current = element
      if (typeof callers === 'function') callers(element)
      else if (callers) callers.current = element
    },
    [own, callers],
  )
}
