import { useEffect, useRef, useState } from 'react'
import { Navigate, useLocation, useNavigate } from 'react-router'
import { toastError } from '@/shared/api/errors/toast-error'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { authConfig } from '@/shared/contracts/tables/auth'
import { isProfileComplete } from '@/shared/identity/profile-completion'
import {
  ProfileCompletionRedirect,
  RedirectScreen,
} from '@/shared/session/profile-completion-redirect'
import { parseAuthorizationCallback } from '@/shared/session/sign-in/authorization-callback'
import { takeSignInProof } from '@/shared/session/sign-in/google-auth'
import { useAuthSession } from '@/shared/session/use-auth-session'

/** Where Google sends the viewer back to. A code that wasn't asked for here changes nothing. */
export function AuthCallback() {
  const { status, user, exchangeCode } = useAuthSession()
  const { search } = useLocation()
  const navigate = useNavigate()
  const [signedIn, setSignedIn] = useState<AccountProfileResponse>()
  /** The query whose code was refused. */
  const [refused, setRefused] = useState<string>()
  // Reading takes the proof out of its store, and an effect may run twice.
  const proof = useRef<{ search: string; value: ReturnType<typeof takeSignInProof> }>(undefined)

  useEffect(() => {
    const leaving = new AbortController()
    const { signal } = leaving
    const backToLogin = (error?: string) =>
      navigate(error ? `/login?error=${error}` : '/login', { replace: true })

    async function signIn(): Promise<void> {
      if (proof.current?.search !== search) proof.current = { search, value: takeSignInProof() }
      const reply = parseAuthorizationCallback(new URLSearchParams(search))
      if ('error' in reply) {
        backToLogin(reply.error)
        return
      }
      if (!proof.current.value) {
        setRefused(search)
        return
      }
      const found = await exchangeCode(reply.code, proof.current.value.verifier, signal)
      if (signal.aborted) return
      if (found) setSignedIn(found)
      else backToLogin()
    }

    signIn().catch((error: unknown) => {
      if (signal.aborted) return
      toastError(error)
      backToLogin(authConfig.failureCode)
    })
    return () => leaving.abort()
  }, [search, exchangeCode, navigate])

  const isRefused = refused === search
  if (isRefused && status === 'guest') return <Navigate to="/login" replace />
  const viewer = isRefused ? user : signedIn
  if (viewer) return <ProfileCompletionRedirect isComplete={isProfileComplete(viewer)} />
  return <RedirectScreen>Авторизация...</RedirectScreen>
}
