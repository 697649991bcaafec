import type { WatchRoomPayload } from '@/shared/contracts/watch-rooms.contract'

interface ExpectedRoom {
  roomId: string
  animeId: number
  currentUserId: string
}

/** Refuses any room but the one that the viewer is in on this page. */
export function assertWatchRoomIdentity(room: WatchRoomPayload, expected: ExpectedRoom): void {
  const { roomId, animeId, currentUserId } = expected
  const isOurs = room.id === roomId && room.anime_id === animeId
  if (isOurs && room.participants.some(({ id }) => id === currentUserId)) return
  throw new TypeError('Watch room does not match its anime and authenticated participant')
}
