import { AppError } from '@/shared/api/errors/api-errors'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'

/**
 * The session as of the last check. A running check doesn't change it. If another user or nobody is signed in by now, it
 * is `loading` for a moment, so that the previous user's pages unmount.
 *
 * - `loading`: before the first check, and while signing out.
 * - `error`: the first check has failed.
 */
export type AuthSessionState =
  | { status: 'authenticated'; user: AccountProfileResponse }
  | { status: 'loading' | 'guest' | 'error'; user: null }

/** The user whose data a query holds. A single element of the query key, never spread. */
export type SessionScope =
  | readonly [status: 'authenticated', userId: string]
  | readonly [status: 'loading' | 'guest' | 'error']

export function sessionScopeKey(session: AuthSessionState): SessionScope {
  return session.status === 'authenticated' ? ['authenticated', session.user.id] : [session.status]
}

/** Also true for guests. Data that depends on who sees it can be fetched then. */
export function isSessionKnown({ status }: AuthSessionState): boolean {
  return status === 'authenticated' || status === 'guest'
}

/** Commands call this before any request. Longer ones pass the id of the user who started them. */
export function requireSessionUser(
  session: AuthSessionState,
  expectedUserId?: string,
): AccountProfileResponse {
  if (session.status !== 'authenticated') {
    throw new AppError('UNAUTHORIZED', 'Authentication required', 401)
  }
  if (expectedUserId !== undefined && session.user.id !== expectedUserId) {
    throw new AppError('UNAUTHORIZED', 'Authentication session changed', 401)
  }
  return session.user
}
