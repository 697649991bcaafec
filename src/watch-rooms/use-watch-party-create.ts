import { useNavigate } from 'react-router'
import type { WatchRoomCreateRequest } from '@/shared/contracts/watch-rooms.contract'
import { requireSessionUser } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { buildWatchInvitePath } from './watch-invitation'
import { createWatchRoom } from './watch-rooms-api'

interface WatchPartyCreateOptions {
  /** The caller shows `error` instead of a toast. */
  showsError?: boolean
}

/**
 * Creates watch rooms for an anime, and opens them. A running request is aborted when the anime or the user changes.
 */
export function useWatchPartyCreate(
  animeId: number | undefined,
  options?: WatchPartyCreateOptions,
) {
  const session = useAuthSession()
  const navigate = useNavigate()
  const userId = session.user?.id
  const scope = userId ? JSON.stringify([userId, animeId]) : null
  const { run, pending, error } = useScopedOperation(scope, options)

  async function create(request: WatchRoomCreateRequest, unmountSignal: AbortSignal) {
    const creator = requireSessionUser(session)
    const room = await createWatchRoom(request, unmountSignal)
    if (room.creator_id !== creator.id || room.anime_id !== request.anime_id) {
      throw new TypeError('Created room does not match its authenticated creator and anime')
    }
    return room
  }
  return {
    createRoom: (request: WatchRoomCreateRequest) =>
      void run(
        (_signal, unmountSignal) => create(request, unmountSignal),
        (room) => navigate(buildWatchInvitePath(room)),
      ),
    isCreating: pending,
    /** Why the last room couldn't be created. */
    error,
  }
}
