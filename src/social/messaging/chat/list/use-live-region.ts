import { useEffect, useState } from 'react'

/** The delay after which screen readers have noticed a change, in milliseconds. */
const announcementDelayMs = 1000

/** The `aria-live` value of a message log: new messages are announced, the first page and older messages are not. */
export function useLiveRegion(items: readonly { id: string }[] | null): 'polite' | 'off' {
  const first = items?.[0]?.id
  /** The oldest message at the last announcement; null before the first one. */
  const [announced, setAnnounced] = useState<{ first: string | undefined } | null>(null)
  const isReady = items !== null

  useEffect(() => {
    if (!isReady) return
    const timer = setTimeout(() => setAnnounced({ first }), announcementDelayMs)
    return () => clearTimeout(timer)
  }, [isReady, first])

  if (!items || !announced) return 'off'
  const hasOlder = items.some(({ id }, index) => index > 0 && id === announced.first)
  return hasOlder ? 'off' : 'polite'
}
