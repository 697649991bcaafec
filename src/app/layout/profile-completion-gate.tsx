/*
 * Holds back the page of a signed-in viewer whose profile is incomplete, and sends them to the
 * setup page instead. The session and the path decide this on each render, and an effect does the
 * navigation.
 */
import { type ReactNode, useEffect } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { isProfileComplete } from '@/shared/identity/profile-completion'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { isPublicInfoPath } from '@/shared/urls/public-info-path'
import { isSignInPath, saveReturnPath, setupProfilePath } from '@/shared/urls/sign-in-redirect'

/** Redirects new users without a username to the profile setup, which later returns them to this page. */
export function ProfileCompletionGate({ children }: { children: ReactNode }) {
  const { status, user } = useAuthSession()
  const { pathname, search, hash } = useLocation()
  const navigate = useNavigate()
  const isExempt = isSignInPath(pathname) || isPublicInfoPath(pathname)
  // Any status but 'authenticated' lets the children through, so guests are never redirected.
  const mustComplete = status === 'authenticated' && !isProfileComplete(user) && !isExempt
  useEffect(() => {
    if (!mustComplete) return
    // The full address is saved before navigating, because the redirect replaces this page's
    // history entry.
    saveReturnPath(pathname + search + hash)
    navigate(setupProfilePath, { replace: true })
  }, [mustComplete, pathname, search, hash, navigate])
  // The effect runs only after this render, so without null the page would show briefly first.
  return mustComplete ? null : children
}
