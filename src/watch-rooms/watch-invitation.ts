import type { WatchRoomPayload } from '@/shared/contracts/watch-rooms.contract'

type InvitedRoom = Pick<WatchRoomPayload, 'id' | 'anime_id' | 'invite_token'>

/** Leads into a room, which is watched on the page of its title. */
export function buildWatchInvitePath(room: InvitedRoom): string {
  const query = new URLSearchParams({ watchRoom: room.id })
  if (room.invite_token !== null) query.set('watchInvite', room.invite_token)
  return `/anime/${room.anime_id}?${query}`
}
