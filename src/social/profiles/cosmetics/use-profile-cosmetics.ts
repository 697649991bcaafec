/*
 * Loads the viewer's inventory and runs image uploads for one kind. An upload passes through
 * `send`: check the rights and the size, encode the file, post it, then hand the returned profile
 * to the session. The checks come first so that a file which would be refused is neither read nor
 * sent. The inventory and the social queries are refreshed through the operation's `refresh`.
 */
import { useQuery } from '@tanstack/react-query'
import { AppError } from '@/shared/api/errors/api-errors'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { profileCosmeticsKey, socialKeys } from '@/shared/api/queries/query-keys'
import type { ProfileImageUploadRequest } from '@/shared/contracts/cosmetics.contract'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { profileCosmeticsConfig } from '@/shared/contracts/tables/profiles'
import { requireSessionUser } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { profileCosmeticsQuery, uploadProfileImage } from './profile-cosmetics-api'

type ProfileImageKind = ProfileImageUploadRequest['kind']

/** The viewer's cosmetics. Administrators can also upload an image, which becomes their avatar or cover at once. */
export function useProfileCosmetics(
  user: AccountProfileResponse,
  kind: ProfileImageKind,
  enabled: boolean,
) {
  const session = useAuthSession()
  // Gates both the query and the upload: the endpoint serves whoever is signed in, so it fits only
  // when `user` is that account.
  const isOwn = enabled && session.user?.id === user.id
  const query = useQuery({ ...profileCosmeticsQuery(user.id), enabled: isOwn })
  // The scope names account and kind, so an upload belongs to the pair it was started for.
  const { run, pending } = useScopedOperation(isOwn ? `${user.id}:${kind}` : null, {
    // The upload may have succeeded although its response was lost.
    refresh: (client) =>
      Promise.all([
        invalidateQueries(client, { queryKey: socialKeys.all }),
        invalidateQueries(client, { queryKey: profileCosmeticsKey(user.id) }),
      ]),
  })

  async function send(file: File, signal: AbortSignal): Promise<AccountProfileResponse> {
    requireAdmin(requireSessionUser(session, user.id))
    requireUploadSize(file, kind)
    const image_base64 = await readAsBase64(file)
    // Reading the file doesn't listen to the signal, so a cancellation in the meantime is noticed
    // here, before the post.
    signal.throwIfAborted()
    const profile = await uploadProfileImage({ kind, image_base64 }, { signal })
    // Another account's profile must not reach the session.
    if (profile.id !== user.id) throw new TypeError('Uploaded image belongs to another account')
    session.acceptProfile(profile)
    return profile
  }

  return {
    query,
    uploading: pending,
    upload(file: File, onDone: (profile: AccountProfileResponse) => void) {
      void run((signal) => send(file, signal), onDone)
    },
  }
}

function requireAdmin({ is_admin }: AccountProfileResponse): void {
  if (is_admin) return
  throw new AppError('FORBIDDEN', 'Profile upload requires administrator access', 403)
}

function requireUploadSize({ size }: File, kind: ProfileImageKind): void {
  // Each kind has its own limit, in bytes of the file before encoding. A file of exactly that size
  // passes.
  if (size <= profileCosmeticsConfig.uploadMaxBytes[kind]) return
  const message = 'Profile image exceeds the allowed upload size'
  throw new AppError('PROFILE_IMAGE_TOO_LARGE', message, 400)
}

/** `FileReader` encodes off the main thread. Its result has a data URL prefix. */
function readAsBase64(file: File): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    // Cuts up to and including the first comma: `data:image/png;base64,AAAA` becomes `AAAA`.
    // Base64 itself has no commas.
    reader.onload = () => resolve(String(reader.result).replace(/^[^,]*,/, ''))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
}
