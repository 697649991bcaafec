import {
  AppError,
  BlockedCookiesError,
  isTransientError,
  isUnauthorizedError,
} from '@/shared/api/errors/api-errors'
import { toastError } from '@/shared/api/errors/toast-error'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { trackEvent } from './analytics'
import {
  exchangeAuthCode,
  fetchOwnProfile,
  loginWithTelegramMiniApp,
  logoutSession,
} from './auth-api'
import { areCookiesEnabled } from './sign-in/cookies-enabled'

export type SessionAction =
  /** Fetches the signed-in user. A guest inside Telegram is signed in with its `initData`. */
  | { kind: 'check'; initData: string | null }
  | { kind: 'exchange'; code: string; verifier: string | undefined }
  | { kind: 'logout' }

const responseTimeoutMs = 15_000

/** The response came too late, or is outdated: check the session again. */
export class StaleSessionCheckError extends Error {
  override readonly name = 'StaleSessionCheckError'
}

export function changesSession(action: SessionAction): boolean {
  return action.kind !== 'check' || action.initData !== null
}

async function withResponseTimeout<Result>(
  send: (signal: AbortSignal) => Promise<Result>,
  signal: AbortSignal,
): Promise<Result> {
  const request = new AbortController()
  // Requests of the native app can't be aborted, so this promise ends the wait.
  const aborted = new Promise<never>((_resolve, reject) => {
    request.signal.addEventListener('abort', () => reject(request.signal.reason))
  })
  const abort = () => request.abort(signal.reason)
  signal.addEventListener('abort', abort)
  const timer = setTimeout(() => request.abort(new StaleSessionCheckError()), responseTimeoutMs)
  try {
    return await Promise.race([send(request.signal), aborted])
  } finally {
    clearTimeout(timer)
    signal.removeEventListener('abort', abort)
  }
}

/** The signed-in user, or null for a guest. */
export async function probeSession(signal: AbortSignal): Promise<AccountProfileResponse | null> {
  try {
    return await withResponseTimeout(
      (requestSignal) => fetchOwnProfile({ signal: requestSignal, sessionProbe: true }),
      signal,
    )
  } catch (error) {
    if (isUnauthorizedError(error)) return null
    throw error
  }
}

/** Calls `markChanged` before requests that may change the session. */
export async function runSessionAction(
  action: SessionAction,
  signal: AbortSignal,
  markChanged: () => void,
): Promise<AccountProfileResponse | null> {
  switch (action.kind) {
    case 'logout':
      markChanged()
      await logoutSession()
      signal.throwIfAborted()
      return null
    case 'exchange': {
      const { code, verifier } = action
      markChanged()
      await exchangeAuthCode(code, verifier, { signal })
      return requireSignedIn('Authorization', signal)
    }
    case 'check': {
      const user = await probeSession(signal)
      if (user || action.initData === null) return user
      markChanged()
      return signInFromTelegram(action.initData, signal)
    }
  }
}

/** If the server rejects Telegram's proof, the viewer stays a guest and sees a toast. Transient failures may be retried. */
async function signInFromTelegram(
  initData: string,
  signal: AbortSignal,
): Promise<AccountProfileResponse | null> {
  try {
    await withResponseTimeout(
      (requestSignal) => loginWithTelegramMiniApp(initData, { signal: requestSignal }),
      signal,
    )
    return await requireSignedIn('Telegram authorization', signal)
  } catch (error) {
    signal.throwIfAborted()
    if (error instanceof StaleSessionCheckError || isTransientError(error)) throw error
    toastError(error)
    return null
  }
}

async function requireSignedIn(
  method: string,
  signal: AbortSignal,
): Promise<AccountProfileResponse> {
  const user = await probeSession(signal)
  // Many browsers block cookies in frames of another site.
  if (!user && (window.self !== window.top || !areCookiesEnabled())) throw new BlockedCookiesError()
  if (!user)
    throw new AppError('AUTHENTICATION_FAILED', `${method} did not establish a session`, 401)
  trackEvent({ action: 'login' })
  return user
}
