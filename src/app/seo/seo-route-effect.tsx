import { useEffect, useRef } from 'react'
import { useLocation } from 'react-router'
import { applySeo } from '@/shared/seo/document-head'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { matchRoute } from '../routes/route-table'
import { seoForPath } from './seo-for-path'
import { useIntroductions } from './use-introductions'

/**
 * Writes the head of each address. It stands before the page, so that what the page writes comes later and
 * stays; and it keeps still while its own words are the same, whatever else changes about the address.
 */
export function SeoRouteEffect() {
  const { pathname, search } = useLocation()
  const { user } = useAuthSession()
  const introductions = useIntroductions(pathname)
  const audience = user?.is_admin ? 'administrator' : 'public'
  const seo = seoForPath(pathname, search, audience, introductions)
  const written = useRef('')
  useEffect(() => {
    const words = JSON.stringify([pathname, seo])
    if (written.current === words) return
    written.current = words
    if (!matchRoute(pathname).route.writesOwnHead) applySeo(seo)
  })
  return null
}
