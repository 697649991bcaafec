/*
 * Drives a Telegram login attempt: startAuth opens or resumes a login, polls until the viewer has
 * confirmed it and hands the code to the session's exchangeCode. Each attempt has its own
 * AbortController in a ref, which locks out a second attempt and lets cancelling or unmounting
 * stop requests and waits. A sign-in is also kept in session storage, from which an effect resumes
 * it for a guest.
 */
import { useCallback, useEffect, useRef, useState } from 'react'
import { AppError, isAbortError, isTransientError } from '@/shared/api/errors/api-errors'
import { toastError } from '@/shared/api/errors/toast-error'
import type { TelegramLoginSessionResponse } from '@/shared/contracts/auth.contract'
import { toast } from '@/shared/ui/toasts/toast'
import { clampTimerDelay } from '@/shared/utils/timer-delay'
import { type AuthPurpose, fetchTelegramAuthStatus, startTelegramAuth } from '../auth-api'
import { useAuthSession } from '../use-auth-session'
import { cancelNativeAuth } from './google-auth'
import {
  clearPendingTelegramLogin,
  hasPendingTelegramLogin,
  loadPendingTelegramLogin,
  savePendingTelegramLogin,
} from './pending-telegram-login'

export type TelegramLoginState =
  | { status: 'idle' | 'initializing' | 'error' }
  /** The link opens the site's Telegram bot, where the viewer confirms. */
  | { status: 'waiting' | 'exchanging'; deepLink: string }

export interface TelegramLogin {
  state: TelegramLoginState
  startAuth: () => void
  cancelAuth: () => void
}

/** A sign-in continues after a reload. Linking an account doesn't. */
export function useTelegramLogin(purpose: AuthPurpose): TelegramLogin {
  const { status, exchangeCode } = useAuthSession()
  const [state, setState] = useState<TelegramLoginState>({ status: 'idle' })
  const running = useRef<AbortController>(undefined)
  const token = useRef<string>(undefined)

  const endAttempt = useCallback(() => {
    running.current?.abort()
    running.current = undefined
  }, [])

  const startAuth = useCallback(async () => {
    // The resuming effect and the caller may both start an attempt. While one runs, further calls
    // do nothing.
    if (running.current) return
    const controller = new AbortController()
    const { signal } = controller
    running.current = controller
    setState({ status: 'initializing' })
    let isConfirmed = false
    try {
      cancelNativeAuth()
      const login = await openLogin(purpose, signal)
      token.current = login.token
      setState({ status: 'waiting', deepLink: login.deep_link })
      const code = await waitForConfirmation(login, signal)
      // Cleared before the exchange, so that neither a reload during it nor its failure resumes a
      // login that is already confirmed.
      if (purpose === 'login') clearPendingTelegramLogin(login.token)
      isConfirmed = true
      setState({ status: 'exchanging', deepLink: login.deep_link })
      // Without the signal, because the exchange may unmount this page and must not be aborted by that.
      await exchangeCode(code)
      if (purpose === 'link') toast.success('Telegram привязан!')
      // An aborted attempt must stop here: a newer one may already own the ref, and endAttempt
      // would abort that one.
      if (signal.aborted) return
      endAttempt()
      setState({ status: 'idle' })
    } catch (error) {
      // After the confirmation, errors are shown even if the page was left.
      if ((isConfirmed || !signal.aborted) && !isAbortError(error)) toastError(error)
      if (signal.aborted) return
      endAttempt()
      // Other polling errors keep the stored login, so the next startAuth continues with the same
      // token.
      if (purpose === 'login' && isGone(error) && token.current) clearLogin(token.current)
      setState({ status: isExpired(error) || isAbortError(error) ? 'idle' : 'error' })
    }
  }, [purpose, exchangeCode, endAttempt])

  const cancelAuth = useCallback(() => {
    endAttempt()
    // Without a token, as before openLogin has first returned, whatever is stored is removed, even
    // an invalid login.
    if (purpose === 'login') clearLogin(token.current)
    token.current = undefined
    setState({ status: 'idle' })
  }, [purpose, endAttempt])

  useEffect(() => {
    // An invalid stored login starts an attempt too, which then reports it. A failure doesn't
    // restart itself, because the effect reruns only when a dependency changes; this relies on
    // exchangeCode keeping its identity.
    if (purpose === 'login' && status === 'guest' && hasPendingTelegramLogin()) void startAuth()
  }, [purpose, status, startAuth])
  useEffect(() => endAttempt, [endAttempt])

  return { state, startAuth, cancelAuth }
}

const isExpired = (error: unknown) => error instanceof AppError && error.code === 'SESSION_EXPIRED'
const isGone = (error: unknown) =>
  isExpired(error) || (error instanceof AppError && error.status === 404)

async function openLogin(
  purpose: AuthPurpose,
  signal: AbortSignal,
): Promise<TelegramLoginSessionResponse> {
  if (purpose === 'link') return startTelegramAuth(purpose, { signal })
  const login = loadPendingTelegramLogin() ?? (await startTelegramAuth(purpose, { signal }))
  // A login that arrives after cancelling must not be stored, or the next mount would resume it.
  signal.throwIfAborted()
  savePendingTelegramLogin(login)
  return login
}

/** Polls at the interval that the server gives, until the viewer has confirmed or the login has expired. */
async function waitForConfirmation(
  { token, poll_interval_seconds: interval }: TelegramLoginSessionResponse,
  signal: AbortSignal,
): Promise<string> {
  for (;;) {
    // Reset in each round, so a longer wait asked for by the server applies once: with an interval
    // of 2 and a retry after 30 seconds, the waits are 30, then 2 again.
    let delay = interval
    try {
      const status = await fetchTelegramAuthStatus(token, { signal })
      signal.throwIfAborted()
      if (status.confirmed) return status.code
    } catch (error) {
      // After an abort, its reason replaces whatever error the request failed with, so it's never
      // retried.
      signal.throwIfAborted()
      if (!isTransientError(error)) throw error
      if (error instanceof AppError) delay = Math.max(delay, error.retryAfterSeconds ?? 0)
    }
    await sleep(clampTimerDelay(delay * 1000), signal)
  }
}

/**
 * Expects a signal that isn't aborted yet, since the event wouldn't fire again. The polling loop
 * checks this right before, with no await in between.
 */
function sleep(milliseconds: number, signal: AbortSignal): Promise<void> {
  return new Promise((resolve, reject) => {
    const abort = () => {
      clearTimeout(timer)
      reject(signal.reason)
    }
    const timer = setTimeout(() => {
      // One signal serves all waits of an attempt, so listeners would pile up without this.
      signal.removeEventListener('abort', abort)
      resolve()
    }, milliseconds)
    signal.addEventListener('abort', abort, { once: true })
  })
}

/**
 * Comparing tokens parses the stored login, which may throw. The error is caught here so that the
 * callers still reach their setState.
 */
function clearLogin(token: string | undefined): void {
  try {
    clearPendingTelegramLogin(token)
  } catch (error) {
    toastError(error)
  }
}
