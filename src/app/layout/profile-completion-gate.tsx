import { type ReactNode, useEffect } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { isProfileComplete } from '@/shared/identity/profile-completion'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { isPublicInfoPath } from '@/shared/urls/public-info-path'
import { isSignInPath, saveReturnPath, setupProfilePath } from '@/shared/urls/sign-in-redirect'

/** Leads somebody who has signed in but has no name yet to the page where they choose one, and back later. */
export function ProfileCompletionGate({ children }: { children: ReactNode }) {
  const { status, user } = useAuthSession()
  const { pathname, search, hash } = useLocation()
  const navigate = useNavigate()
  const isExempt = isSignInPath(pathname) || isPublicInfoPath(pathname)
  const isDue = status === 'authenticated' && !isProfileComplete(user) && !isExempt
  useEffect(() => {
    if (!isDue) return
    saveReturnPath(pathname + search + hash)
    navigate(setupProfilePath, { replace: true })
  }, [isDue, pathname, search, hash, navigate])
  return isDue ? null : children
}
