/*
 * Moves one invitation through its stages: a timer makes it ready, the dialog queue's callback
 * tries to show it, and closing it or losing eligibility ends it. Local storage keeps the time of
 * the last showing, so the interval outlasts reloads.
 */
import { useEffect, useState } from 'react'
import { useLocation } from 'react-router'
import { errorName } from '@/shared/api/errors/api-errors'
import { isTelegramMiniApp } from '@/shared/session/telegram-mini-app'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useDialogQueue } from '@/shared/ui/overlays/dialog-queue'
import { pathParameters } from '@/shared/urls/path-parameters'
import { layoutKindFor } from '../layout/layout-kind'
import { readSocialPromoShownAt, writeSocialPromoShownAt } from './shown-at'

const socialPromoDelayMs = 20_000
const dayMs = 86_400_000
/** The minimum time between two invitations. */
const socialPromoIntervals = { guest: dayMs, authenticated: 7 * dayMs }

/** Pages on which the viewer signs in, watches or plays aren't interrupted. */
const socialPromoExcludedRoutes = [
  '/login',
  '/setup-profile',
  '/anime/:id',
  '/watch',
  '/games/:gameId',
  '/streamers/:streamerId/anime/:animeId',
]

function isExcluded(pathname: string): boolean {
  if (layoutKindFor(pathname) !== 'default') return true
  return socialPromoExcludedRoutes.some((route) => pathParameters(route, pathname))
}

/** At most one invitation is shown until the page reloads: "done" is final. */
type Stage = 'waiting' | 'ready' | 'shown' | 'done'

/**
 * A guest who saw the invitation 23 hours ago gets "ready", which leaves a later attempt open;
 * after 24 hours it's "shown". The time is written first, so when storage fails nothing is shown
 * without a record.
 */
function tryToShow(interval: number): Stage {
  try {
    const now = Date.now()
    const shownAt = readSocialPromoShownAt()
    if (shownAt !== null && now - shownAt < interval) return 'ready'
    writeSocialPromoShownAt(now)
    return 'shown'
  } catch (error) {
    console.error('Social promotion unavailable', errorName(error))
    return 'done'
  }
}

export function useSocialPromo() {
  const { status } = useAuthSession()
  const { pathname } = useLocation()
  const [stage, setStage] = useState<Stage>('waiting')

  // This also narrows the type, so that `status` can index `socialPromoIntervals` below.
  const isSettled = status === 'guest' || status === 'authenticated'
  const isEligible = isSettled && !isTelegramMiniApp() && !isExcluded(pathname)
  const interval = isEligible ? socialPromoIntervals[status] : null
  // Set during rendering, so React renders again before the dialog can appear on an excluded page.
  // The check for "shown" prevents a loop.
  if (stage === 'shown' && !isEligible) setStage('done')

  // Counts once from mounting; navigation doesn't restart it.
  useEffect(() => {
    const timer = setTimeout(() => setStage('ready'), socialPromoDelayMs)
    return () => clearTimeout(timer)
  }, [])
  const isWaiting = isEligible && (stage === 'ready' || stage === 'shown')
  useDialogQueue(isWaiting, () => {
    const next = interval === null ? stage : tryToShow(interval)
    setStage(next)
    return next === 'shown'
  })

  return { isOpen: stage === 'shown', close: () => setStage('done') }
}
