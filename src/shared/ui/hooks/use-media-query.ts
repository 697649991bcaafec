import { useCallback, useSyncExternalStore } from 'react'

/**
 * Whether the window fits the query now. On the server, and until the page has been taken over, nothing
 * does: what such a query shows or hides needs the same condition in its style.
 */
export function useMediaQuery(query: string): boolean {
  const subscribe = useCallback(
    (onChange: () => void) => {
      const list = window.matchMedia(query)
      list.addEventListener('change', onChange)
      return () => list.removeEventListener('change', onChange)
    },
    [query],
  )
  return useSyncExternalStore(
    subscribe,
    () => window.matchMedia(query).matches,
    () => false,
  )
}
