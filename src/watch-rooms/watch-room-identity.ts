import type { WatchRoomPayload } from '@/shared/contracts/watch-rooms.contract'

interface ExpectedRoom {
  roomId: string
  animeId: number
  currentUserId: string
}

/** Throws unless it is the expected room and the viewer is in it. */
export function assertWatchRoomIdentity(room: WatchRoomPayload, expected: ExpectedRoom): void {
  const { roomId, animeId, currentUserId } = expected
  const isExpectedRoom = room.id === roomId && room.anime_id === animeId
  if (isExpectedRoom && room.participants.some(({ id }) => id === currentUserId)) return
  throw new TypeError('Watch room does not match its anime and authenticated participant')
}
