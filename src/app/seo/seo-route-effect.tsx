import { useEffect, useRef } from 'react'
import { useLocation } from 'react-router'
import { applySeo } from '@/shared/seo/document-head'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { matchRoute } from '../routes/route-table'
import { seoForPath } from './seo-for-path'
import { useIntroductions } from './use-introductions'

/**
 * Updates the document head on navigation. It is rendered before the page, so that the page's own metadata is applied
 * later and wins, and it does nothing while its metadata stays the same.
 */
export function SeoRouteEffect() {
  const { pathname, search } = useLocation()
  const { user } = useAuthSession()
  const introductions = useIntroductions(pathname)
  const audience = user?.is_admin ? 'administrator' : 'public'
  const seo = seoForPath(pathname, search, audience, introductions)
  const applied = useRef('')
  useEffect(() => {
    const serialized = JSON.stringify([pathname, seo])
    if (applied.current === serialized) return
    applied.current = serialized
    if (!matchRoute(pathname).route.writesOwnHead) applySeo(seo)
  })
  return null
}
