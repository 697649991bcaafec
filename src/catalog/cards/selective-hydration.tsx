import { type ReactNode, Suspense } from 'react'

/**
 * A Suspense boundary, so that React hydrates these cards last, or at once when one of them is touched. Nothing in them
 * suspends.
 */
export function SelectiveHydration({ children }: { children: ReactNode }) {
  return <Suspense>{children}</Suspense>
}
