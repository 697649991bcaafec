import { useEffect, useState } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { toastError } from '@/shared/api/report-error'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { authConfig } from '@/shared/contracts/tables/auth'
import { isProfileComplete } from '@/shared/identity/profile-identity'
import {
  PassingScreen,
  ProfileCompletionRedirect,
} from '@/shared/session/profile-completion-redirect'
import { parseAuthorizationCallback } from '@/shared/session/sign-in/authorization-callback'
import { pendingNativeVerifier } from '@/shared/session/sign-in/google-auth'
import { useAuthSession } from '@/shared/session/use-auth-session'

/** Where Google sends the viewer back to. */
export function AuthCallback() {
  const { exchangeCode } = useAuthSession()
  const { search } = useLocation()
  const navigate = useNavigate()
  const [user, setUser] = useState<AccountProfileResponse>()

  useEffect(() => {
    const leaving = new AbortController()
    const { signal } = leaving
    const backToLogin = (error?: string) =>
      navigate(error ? `/login?error=${error}` : '/login', { replace: true })

    async function signIn(): Promise<void> {
      const reply = parseAuthorizationCallback(new URLSearchParams(search))
      if ('error' in reply) {
        backToLogin(reply.error)
        return
      }
      const signedIn = await exchangeCode(reply.code, pendingNativeVerifier(), signal)
      if (signal.aborted) return
      if (signedIn) setUser(signedIn)
      else backToLogin()
    }

    signIn().catch((error: unknown) => {
      if (signal.aborted) return
      toastError(error)
      backToLogin(authConfig.failureCode)
    })
    return () => leaving.abort()
  }, [search, exchangeCode, navigate])

  if (user) return <ProfileCompletionRedirect isComplete={isProfileComplete(user)} />
  return <PassingScreen>Авторизация...</PassingScreen>
}
