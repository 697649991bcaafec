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
  /** The link leads to the site's bot, where the viewer confirms. */
  | { status: 'waiting' | 'exchanging'; deepLink: string }

export interface TelegramLogin {
  state: TelegramLoginState
  startAuth: () => void
  cancelAuth: () => void
}

/** A sign-in is remembered, so that it goes on after a reload; linking an account is not. */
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
    if (running.current) return
    const own = new AbortController()
    const { signal } = own
    running.current = own
    setState({ status: 'initializing' })
    let confirmed = false
    try {
      cancelNativeAuth()
      const login = await openLogin(purpose, signal)
      token.current = login.token
      setState({ status: 'waiting', deepLink: login.deep_link })
      const code = await waitForConfirmation(login, signal)
      if (purpose === 'login') clearPendingTelegramLogin(login.token)
      confirmed = true
      setState({ status: 'exchanging', deepLink: login.deep_link })
      // Without our signal: the exchange takes the page away that asked for it, and must go on.
      await exchangeCode(code)
      if (purpose === 'link') toast.success('Telegram привязан!')
      if (signal.aborted) return
      endAttempt()
      setState({ status: 'idle' })
    } catch (error) {
      // Once the bot has confirmed, a failure is told even if the page that asked has gone.
      if ((confirmed || !signal.aborted) && !isAbortError(error)) toastError(error)
      if (signal.aborted) return
      endAttempt()
      if (purpose === 'login' && isGone(error) && token.current) forgetLogin(token.current)
      setState({ status: isExpired(error) || isAbortError(error) ? 'idle' : 'error' })
    }
  }, [purpose, exchangeCode, endAttempt])

  const cancelAuth = useCallback(() => {
    endAttempt()
    if (purpose === 'login') forgetLogin(token.current)
    token.current = undefined
    setState({ status: 'idle' })
  }, [purpose, endAttempt])

  useEffect(() => {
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
  signal.throwIfAborted()
  savePendingTelegramLogin(login)
  return login
}

/** Asks until the bot has an answer. The server says how often, and when it is too late. */
async function waitForConfirmation(
  { token, poll_interval_seconds: interval }: TelegramLoginSessionResponse,
  signal: AbortSignal,
): Promise<string> {
  for (;;) {
    let rest = interval
    try {
      const reply = await fetchTelegramAuthStatus(token, { signal })
      signal.throwIfAborted()
      if (reply.confirmed) return reply.code
    } catch (error) {
      signal.throwIfAborted()
      // The bot may have its answer all the same.
      if (!isTransientError(error)) throw error
      if (error instanceof AppError) rest = Math.max(rest, error.retryAfterSeconds ?? 0)
    }
    await pause(clampTimerDelay(rest * 1000), signal)
  }
}

function pause(milliseconds: number, signal: AbortSignal): Promise<void> {
  return new Promise((resolve, reject) => {
    const stop = () => {
      clearTimeout(timer)
      reject(signal.reason)
    }
    const timer = setTimeout(() => {
      signal.removeEventListener('abort', stop)
      resolve()
    }, milliseconds)
    signal.addEventListener('abort', stop, { once: true })
  })
}

function forgetLogin(token: string | undefined): void {
  try {
    clearPendingTelegramLogin(token)
  } catch (error) {
    toastError(error)
  }
}
