/*
 * Sends a profile patch, makes the answer the session's profile and refreshes the social queries.
 * The request runs as an operation scoped to the user's id, and send checks the answer before the
 * session accepts it. The refresh happens after a failure too, while the success message and the
 * callback need a saved profile.
 */
import { useQueryClient } from '@tanstack/react-query'
import { AppError } from '@/shared/api/errors/api-errors'
import { withErrorTitle } from '@/shared/api/errors/toast-error'
import { withoutToast } from '@/shared/api/http/request-options'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { socialKeys } from '@/shared/api/queries/query-keys'
import { notifyOtherTabs } from '@/shared/api/tabs/sync-queries'
import type {
  AccountProfileResponse,
  ProfileUpdateRequest,
} from '@/shared/contracts/profiles.contract'
import { updateOwnProfile } from '@/shared/identity/profile-api'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { toast } from '@/shared/ui/toasts/toast'

/** Saves changes to the viewer's profile. `onSaved` gets the saved profile. */
export function useProfileSave(onSaved: (profile: AccountProfileResponse) => void) {
  const { user, acceptProfile } = useAuthSession()
  const queryClient = useQueryClient()
  const { run, pending } = useScopedOperation(user?.id ?? null)

  async function send(patch: ProfileUpdateRequest, signal: AbortSignal) {
    const profile = await updateOwnProfile(patch, withoutToast({ signal }))
    // The session may have changed during the request, and another account's profile must not be
    // accepted into it. Without a user the ids can't match, so the answer is rejected as well.
    if (profile.id !== user?.id) {
      throw new AppError('UNAUTHORIZED', 'Authentication session changed', 401)
    }
    if (profile.username === null) throw new TypeError('Saved profile has no username')
    return profile
  }

  async function sendAndRefresh(patch: ProfileUpdateRequest, signal: AbortSignal) {
    /** The old username after a change: its profile no longer exists. */
    let oldUsername: string | null | undefined
    // A request that fails here may still have been carried out by the server, so the finally
    // block refreshes in either case. After a failure oldUsername is unset, and no query is left
    // out.
    try {
      const errorTitle = 'Не удалось подтвердить сохранение профиля'
      const profile = await withErrorTitle(errorTitle, send(patch, signal))
      if (profile.username !== user?.username) oldUsername = user?.username
      acceptProfile(profile)
      return profile
    } finally {
      // Another tab may still show the profile under its old URL.
      if (!oldUsername) notifyOtherTabs('social')
      // Not awaited, so the save ends without waiting for the refetches.
      void invalidateQueries(queryClient, {
        queryKey: socialKeys.all,
        // After a change from 'mika' to 'rin', queries with 'mika' as an element of their key are
        // skipped: fetching them again would ask for a profile that is gone.
        predicate: ({ queryKey }) => !oldUsername || !queryKey.includes(oldUsername),
      })
    }
  }

  return {
    saving: pending,
    save: (patch: ProfileUpdateRequest): Promise<boolean> =>
      run(
        (signal) => sendAndRefresh(patch, signal),
        (profile) => {
          onSaved(profile)
          toast.success('Профиль обновлён')
        },
      ),
  }
}
