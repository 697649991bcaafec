/*
 * Provides the action that ends the viewer's stay in a room, and whether it is under way. The
 * creator's request finishes the room, anyone else's just leaves it.
 */
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { watchRoomKeys } from '@/shared/api/queries/query-keys'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { finishWatchRoom, leaveWatchRoom } from '../watch-rooms-api'

interface RoomCloseOptions {
  roomId: string
  userId: string
  isCreator: boolean
  onClose: () => void
}

/** Leaves the room. When the host leaves, it closes for everyone. */
export function useWatchRoomClose({ roomId, userId, isCreator, onClose }: RoomCloseOptions) {
  // The operation is scoped to this room and user. Encoding them as JSON keeps pairs apart that
  // plain joining would confuse, such as "a", "bc" and "ab", "c".
  const { run, pending } = useScopedOperation(JSON.stringify([roomId, userId]), {
    refresh: (client) => invalidateQueries(client, { queryKey: watchRoomKeys.publicRooms(userId) }),
  })
  const close = () =>
    void run((signal) => (isCreator ? finishWatchRoom : leaveWatchRoom)(roomId, signal), onClose)
  return { close, isPending: pending }
}
