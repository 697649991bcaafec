/*
 * Completes the sign-in from the query string of the current address. An effect takes the stored
 * proof, parses the query and exchanges the code for a user. The result goes into state, from
 * which the render chooses a redirect, while errors navigate back to the login page. Without a
 * proof nothing is exchanged, and the existing session decides where to go.
 */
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

/** Google redirects here after the sign-in. Codes that this browser didn't request are ignored. */
export function AuthCallback() {
  const { status, user, exchangeCode } = useAuthSession()
  const { search } = useLocation()
  const navigate = useNavigate()
  const [signedIn, setSignedIn] = useState<AccountProfileResponse>()
  /** The query string of the ignored code. */
  const [ignored, setIgnored] = useState<string>()
  // Taking the proof removes it from storage, and StrictMode runs effects twice.
  const proof = useRef<{ search: string; value: ReturnType<typeof takeSignInProof> }>(undefined)

  useEffect(() => {
    const controller = new AbortController()
    const { signal } = controller
    // Replacing the history entry keeps the Back button from returning to a used callback address.
    const backToLogin = (error?: string) =>
      navigate(error ? `/login?error=${error}` : '/login', { replace: true })

    async function signIn(): Promise<void> {
      // The proof is taken before the query is checked, so it leaves storage even if the callback
      // reports an error.
      if (proof.current?.search !== search) proof.current = { search, value: takeSignInProof() }
      const callback = parseAuthorizationCallback(new URLSearchParams(search))
      if ('error' in callback) {
        backToLogin(callback.error)
        return
      }
      if (!proof.current.value) {
        // Storing the query string instead of a flag means that a later callback with another
        // query isn't ignored too.
        setIgnored(search)
        return
      }
      const signedInUser = await exchangeCode(callback.code, proof.current.value.verifier, signal)
      // After an unmount or a new query, a late result must neither change the state nor navigate.
      if (signal.aborted) return
      if (signedInUser) setSignedIn(signedInUser)
      else backToLogin()
    }

    signIn().catch((error: unknown) => {
      if (signal.aborted) return
      toastError(error)
      backToLogin(authConfig.failureCode)
    })
    return () => controller.abort()
  }, [search, exchangeCode, navigate])

  const isIgnored = ignored === search
  if (isIgnored && status === 'guest') return <Navigate to="/login" replace />
  // An ignored code falls back to the user of the session. Otherwise only the user from this
  // exchange counts, so an older session can't redirect before the exchange ends.
  const viewer = isIgnored ? user : signedIn
  if (viewer) return <ProfileCompletionRedirect isComplete={isProfileComplete(viewer)} />
  return <RedirectScreen>Авторизация...</RedirectScreen>
}
