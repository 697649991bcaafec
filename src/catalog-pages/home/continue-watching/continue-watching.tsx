/*
 * Decides from the session whether the history shelf appears, and loads its code on demand. Guests
 * and session errors get nothing, a failed load gets a retry, and a skeleton stays until both the
 * user and the module are there.
 */
import { useEffect, useLayoutEffect, useState } from 'react'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { RetryAlert } from '@/shared/ui/feedback/retry-alert'
import { onDemand, useLazyPart } from '@/shared/ui/on-demand/on-demand'
import { ContinueWatchingSkeleton } from './continue-watching-skeleton'
import { forgetHistory, reserveHistorySpace } from './reserved-space'

const section = onDemand(() => import('./continue-watching-section'))

/** Loaded lazily, and only for signed-in viewers. */
export function ContinueWatching() {
  const { status, user } = useAuthSession()
  // Keeps the answer of the first render, so signing in later on the page doesn't reserve space.
  const [isInitiallySignedIn] = useState(user !== null)
  const { loaded, failure, tryAgain } = useLazyPart(section, user !== null)
  useLayoutEffect(() => {
    if (isInitiallySignedIn) reserveHistorySpace()
  }, [isInitiallySignedIn])
  useEffect(() => {
    if (status === 'guest') forgetHistory()
  }, [status])

  if (status === 'guest' || status === 'error') return null
  if (failure) {
    return (
      <RetryAlert message="Не удалось загрузить раздел «Продолжить просмотр»" onRetry={tryAgain} />
    )
  }
  if (!user || !loaded) return <ContinueWatchingSkeleton isSignedIn={user !== null} />
  return <loaded.ContinueWatchingSection key={user.id} ownerScope={user.id} />
}
