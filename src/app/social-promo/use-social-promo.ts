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
const day = 86_400_000
/** The least time between two invitations. */
const socialPromoIntervals = { guest: day, authenticated: 7 * day }

/** On these pages the viewer signs in, watches or plays: the invitation doesn't interrupt that. */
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
  const [stage, setStage] = useState<Stage>('waiting')

  const isSettled = status === 'guest' || status === 'authenticated'
  const isEligible = isSettled && !isTelegramMiniApp() && !isExcluded(pathname)
  const interval = isEligible ? socialPromoIntervals[status] : null
  if (stage === 'shown' && !isEligible) setStage('done')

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
