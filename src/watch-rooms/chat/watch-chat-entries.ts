import type {
  WatchChatMessagePayload,
  WatchParticipantPayload,
} from '@/shared/contracts/watch-rooms.contract'
import type { Delivery } from '@/social/messaging/chat/outbox/use-outbox'
import type { WatchPerson } from '../watch-participant'

export interface WatchChatMessage {
  type: 'message'
  /** Chosen by the sender, so that the server's copy takes the place of the one shown at once. */
  id: string
  senderId: string
  sender: WatchPerson & Pick<WatchParticipantPayload, 'is_admin'>
  text: string
  timestamp: string
  own: boolean
  delivery: Delivery
}

/** A participant has joined or left. */
export interface WatchChatSystemEntry {
  type: 'system'
  id: string
  user: WatchParticipantPayload
  action: 'joined' | 'left'
  timestamp: string
}

export type WatchChatEntry = WatchChatMessage | WatchChatSystemEntry

export function watchChatEntryFromPayload(
  { message_id, sender_id, sender, body, timestamp }: WatchChatMessagePayload,
  viewerId: string,
): WatchChatMessage {
  return {
    type: 'message',
    id: message_id,
    senderId: sender_id,
    sender,
    text: body,
    timestamp,
    own: sender_id === viewerId,
    delivery: { status: 'confirmed' },
  }
}

const isUnsent = (entry: WatchChatEntry) =>
  entry.type === 'message' && entry.delivery.status !== 'confirmed'

/**
 * Both lists as one, by time; what came in replaces what has its id. Of everything but the viewer's unsent
 * messages only the last ones stay, as many as the limit says.
 */
export function mergeWatchChatMessages(
  current: readonly WatchChatEntry[],
  incoming: readonly WatchChatEntry[],
  limit: number,
): WatchChatEntry[] {
  const entries = new Map([...current, ...incoming].map((entry) => [entry.id, entry]))
  const sorted = [...entries.values()].sort(
    (one, other) =>
      Date.parse(one.timestamp) - Date.parse(other.timestamp) || one.id.localeCompare(other.id),
  )
  let surplus = sorted.filter((entry) => !isUnsent(entry)).length - limit
  return sorted.filter((entry) => {
    if (isUnsent(entry)) return true
    surplus -= 1
    return surplus < 0
  })
}
