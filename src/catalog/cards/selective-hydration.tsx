import { type ReactNode, Suspense } from 'react'

/**
 * The cards of a row or a grid. On a page that the server has drawn they are taken over last, but at once when somebody
 * touches one: the rest of the page needn't wait for them. Nothing in them suspends.
 */
export function SelectiveHydration({ children }: { children: ReactNode }) {
  return <Suspense>{children}</Suspense>
}
