import { adminKeys, streamerKeys } from '@/shared/api/queries/query-keys'
import { useAdminAccess } from '../use-admin-access'
import { useAdminMutation } from '../use-admin-mutation'

/** Changes one version of a streamer, then invalidates the admin and the public pages. */
export function useStreamerMutation(
  purpose: string,
  streamer: { id: string; revision: number } | null,
) {
  const { viewer } = useAdminAccess()
  return useAdminMutation(
    [purpose, streamer?.id ?? null, streamer?.revision ?? null],
    [adminKeys.streamers(viewer), streamerKeys.all],
  )
}
