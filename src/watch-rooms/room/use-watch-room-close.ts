import { useQueryClient } from '@tanstack/react-query'
import { watchRoomKeys } from '@/shared/api/query-keys'
import { refreshQueries } from '@/shared/api/refresh'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { finishWatchRoom, leaveWatchRoom } from '../watch-rooms-api'

interface RoomCloseOptions {
  roomId: string
  userId: string
  isCreator: boolean
  onClose: () => void
}

/** Leaves the room. When its creator leaves, it is closed for all. */
export function useWatchRoomClose({ roomId, userId, isCreator, onClose }: RoomCloseOptions) {
  const queryClient = useQueryClient()
  const { run, pending } = useScopedOperation(JSON.stringify([roomId, userId]))
  const close = () =>
    void run(async (signal) => {
      await (isCreator ? finishWatchRoom : leaveWatchRoom)(roomId, signal)
      await refreshQueries(queryClient, { queryKey: watchRoomKeys.publicRooms(userId) })
    }, onClose)
  return { close, isPending: pending }
}
