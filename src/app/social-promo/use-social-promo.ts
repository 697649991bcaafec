import { useEffect, useState } from 'react'
import { useLocation } from 'react-router'
import { errorName } from '@/shared/api/errors'
import { pathParameters } from '@/shared/places/path-parameters'
import { isTelegramMiniApp } from '@/shared/session/telegram-mini-app'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { hasOpened, useBusyHands } from '@/shared/ui/busy-hands'
import { layoutKindFor } from '../layout/layout-kind'
import { readSocialPromoShownAt, writeSocialPromoShownAt } from './shown-at'

const socialPromoDelayMs = 20_000
const day = 86_400_000
/** The least time between two invitations. */
const socialPromoIntervals = { guest: day, authenticated: 7 * day }

/** Where somebody is busy: signing in, watching, playing. */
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

/** One life of the page sees at most one invitation, and nothing leads back from "done". */
type Stage = 'waiting' | 'ready' | 'shown' | 'done'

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

/** Whether the invitation is on screen, and what closes it. */
export function useSocialPromo() {
  const { status } = useAuthSession()
  const { pathname } = useLocation()
  const isBusy = useBusyHands()
  const [stage, setStage] = useState<Stage>('waiting')

  const isSettled = status === 'guest' || status === 'authenticated'
  const isEligible = isSettled && !isTelegramMiniApp() && !isExcluded(pathname)
  const interval = isEligible && !isBusy ? socialPromoIntervals[status] : null
  if (stage === 'shown' && !isEligible) setStage('done')

  useEffect(() => {
    const timer = setTimeout(() => setStage('ready'), socialPromoDelayMs)
    return () => clearTimeout(timer)
  }, [])
  useEffect(() => {
    // Another dialog that waited may have opened in this very moment.
    if (stage === 'ready' && interval !== null && !hasOpened()) setStage(tryToShow(interval))
  }, [stage, interval])

  return { isOpen: stage === 'shown', close: () => setStage('done') }
}
