import { type ReactNode, useLayoutEffect } from 'react'
import { useLocation } from 'react-router'
import { trackPageView } from '@/shared/session/analytics'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { analyticsExclusion } from '@/shared/ui/analytics-exclusion'
import { seoForPath } from '../seo/seo-for-path'

/** Limits the external analytics recorder to public pages viewed by guests. */
export function AnalyticsExclusionBoundary({ children }: { children: ReactNode }) {
  const { pathname, search, hash } = useLocation()
  const { status } = useAuthSession()
  const { indexable } = seoForPath(pathname, search)
  const trackable = indexable && status === 'guest' && search === '' && hash === ''
  // biome-ignore lint/correctness/useExhaustiveDependencies: every URL change is a page view
  useLayoutEffect(() => {
    if (!indexable) trackPageView(null)
  }, [trackable, indexable, pathname, search, hash])
  return <div className={trackable ? 'contents' : `contents ${analyticsExclusion}`}>{children}</div>
}
