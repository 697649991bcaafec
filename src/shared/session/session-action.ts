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
  /** Finds out who is signed in. With `initData`, by which Telegram says who has opened the page, a guest is signed in. */
  | { kind: 'look'; initData: string | null }
  | { kind: 'exchange'; code: string; verifier: string | undefined }
  | { kind: 'logout' }

const answerDeadlineMs = 15_000

/** The answer who the viewer is didn't come in time: no failure, only a reason to ask again. */
export class StaleSessionCheckError extends Error {
  override readonly name = 'LateAnswerError'
}

/** Whether the action changes the server's session, or may do so. */
export function changesSession(action: SessionAction): boolean {
  return action.kind !== 'look' || action.initData !== null
}

async function awaitAnswer<Answer>(
  ask: (signal: AbortSignal) => Promise<Answer>,
  signal: AbortSignal,
): Promise<Answer> {
  const question = new AbortController()
  // The Android app's requests can't be called off, so that the wait for them has to end by itself.
  const givenUp = new Promise<never>((_resolve, reject) => {
    question.signal.addEventListener('abort', () => reject(question.signal.reason))
  })
  const giveUp = () => question.abort(signal.reason)
  signal.addEventListener('abort', giveUp)
  const timer = setTimeout(() => question.abort(new StaleSessionCheckError()), answerDeadlineMs)
  try {
    return await Promise.race([ask(question.signal), givenUp])
  } finally {
    clearTimeout(timer)
    signal.removeEventListener('abort', giveUp)
  }
}

/** Who the server takes the viewer for; null for a guest. */
export async function probeSession(signal: AbortSignal): Promise<AccountProfileResponse | null> {
  try {
    return await awaitAnswer((own) => fetchOwnProfile({ signal: own, sessionProbe: true }), signal)
  } catch (error) {
    if (isUnauthorizedError(error)) return null
    throw error
  }
}

/** `markChanged` is called before anything that other tabs have to hear of. */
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
    case 'look': {
      const user = await probeSession(signal)
      if (user || action.initData === null) return user
      markChanged()
      return signInFromTelegram(action.initData, signal)
    }
  }
}

/** Null when Telegram's word isn't taken: the viewer is told, and stays a guest. What got lost may be sent again. */
async function signInFromTelegram(
  initData: string,
  signal: AbortSignal,
): Promise<AccountProfileResponse | null> {
  try {
    await awaitAnswer((own) => loginWithTelegramMiniApp(initData, { signal: own }), signal)
    return await requireSignedIn('Telegram authorization', signal)
  } catch (error) {
    signal.throwIfAborted()
    if (error instanceof StaleSessionCheckError || isTransientError(error)) throw error
    toastError(error)
    return null
  }
}

async function requireSignedIn(way: string, signal: AbortSignal): Promise<AccountProfileResponse> {
  const user = await probeSession(signal)
  // Many browsers refuse the server's cookie to a frame of another site.
  if (!user && (window.self !== window.top || !areCookiesEnabled())) throw new BlockedCookiesError()
  if (!user) throw new AppError('AUTHENTICATION_FAILED', `${way} did not establish a session`, 401)
  trackEvent({ action: 'login' })
  return user
}
