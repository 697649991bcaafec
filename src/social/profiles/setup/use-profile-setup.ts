/*
 * Wraps the profile update in an operation tied to the user's id and exposes its progress and a
 * readable error. A save checks the session user, sends the update, puts the returned profile into
 * the session and then records the sign-up, so a failed step stops the later ones.
 */
import { AppError } from '@/shared/api/errors/api-errors'
import { describeError } from '@/shared/api/errors/error-messages'
import { withoutToast } from '@/shared/api/http/request-options'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { socialKeys } from '@/shared/api/queries/query-keys'
import type {
  AccountProfileResponse,
  ProfileUpdateRequest,
} from '@/shared/contracts/profiles.contract'
import { updateOwnProfile } from '@/shared/identity/profile-api'
import { trackEvent } from '@/shared/session/analytics'
import { requireSessionUser } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'

/** Saves a new user's profile. The page redirects once the session has the complete profile. */
export function useProfileSetup(user: AccountProfileResponse) {
  const session = useAuthSession()
  const { run, pending, error, clearError } = useScopedOperation(user.id, {
    refresh: (client) => invalidateQueries(client, { queryKey: socialKeys.all }),
    showsError: true,
  })

  async function send(update: ProfileUpdateRequest, signal: AbortSignal): Promise<void> {
    // This comes first, so that if it throws, no request is sent.
    requireSessionUser(session, user.id)
    const profile = await updateOwnProfile(update, withoutToast({ signal }))
    // The session takes the server's response, not the submitted values.
    session.acceptProfile(profile)
    trackEvent({ action: 'sign_up' })
  }

  return {
    saving: pending,
    /** Why the last attempt failed. */
    error: error === null ? null : describeSaveFailure(error),
    clearError,
    // The promise is dropped; callers follow the outcome through saving and error.
    save: (update: ProfileUpdateRequest) => void run((signal) => send(update, signal)),
  }
}

/** After most errors it is unknown whether the server has saved the profile. */
function describeSaveFailure(error: unknown): string {
  const text = describeError(error)
  // A taken username is a definite refusal, so its text needs no note about an uncertain result.
  const isTaken = error instanceof AppError && error.code === 'USERNAME_TAKEN'
  return isTaken ? text : `Не удалось подтвердить сохранение профиля: ${text}`
}
