import type { WatchRoomPayload } from '@/shared/contracts/watch-rooms.contract'

type InvitedRoom = Pick<WatchRoomPayload, 'id' | 'anime_id' | 'invite_token'>

/** The URL of a room: the page of its anime. */
export function buildWatchInvitePath(room: InvitedRoom): string {
  const query = new URLSearchParams({ watchRoom: room.id })
  if (room.invite_token !== null) query.set('watchInvite', room.invite_token)
  return `/anime/${room.anime_id}?${query}`
}
