import { useEffect, useState } from 'react'

/** Screen readers hear of a change a moment after it, in milliseconds. */
const hearingTime = 1000

/**
 * How a log of messages (`role="log"`) speaks: what comes in at its end is read out, the first list and older
 * messages come in quietly.
 */
export function useLiveRegion(items: readonly { id: string }[] | null): 'polite' | 'off' {
  const first = items?.[0]?.id
  /** What the list began with when it was last heard; null before that. */
  const [heard, setHeard] = useState<{ first: string | undefined } | null>(null)
  const isReady = items !== null

  useEffect(() => {
    if (!isReady) return
    const timer = setTimeout(() => setHeard({ first }), hearingTime)
    return () => clearTimeout(timer)
  }, [isReady, first])

  if (!items || !heard) return 'off'
  const hasOlder = items.some(({ id }, index) => index > 0 && id === heard.first)
  return hasOlder ? 'off' : 'polite'
}
