import { AppError } from '@/shared/api/errors/api-errors'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'

/**
 * Who the viewer is, as last known. Looking again changes nothing until the answer is in: what is on screen
 * stays, and commands wait by themselves. When another person turns out to be signed in, or nobody, the state passes
 * through `loading`, in which no personal screens are drawn.
 *
 * - `loading`: it isn't known yet, or the viewer is signing out.
 * - `error`: it couldn't be found out.
 */
export type AuthSessionState =
  | { status: 'authenticated'; user: AccountProfileResponse }
  | { status: 'loading' | 'guest' | 'error'; user: null }

/** The viewer for whom data was read. It stands in a query key as one element, never spread. */
export type SessionScope =
  | readonly [status: 'authenticated', userId: string]
  | readonly [status: 'loading' | 'guest' | 'error']

export function sessionScopeKey(session: AuthSessionState): SessionScope {
  return session.status === 'authenticated' ? ['authenticated', session.user.id] : [session.status]
}

/** Whether it is settled who looks, be it a guest: what the viewer may see of others can be read. */
export function isSessionKnown({ status }: AuthSessionState): boolean {
  return status === 'authenticated' || status === 'guest'
}

/** Commands begin with this, before any request. A long one names the user who started it. */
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
