import type { WebSocket } from 'ws'
import { stateSlice, type World } from '../state-and-clock'

/** User ids by unused ticket. */
export const realtimeTickets = stateSlice(() => new Map<string, string>())

export const realtimeConnections = stateSlice(
  () => new Set<{ accountId: string; socket: WebSocket }>(),
)

type RealtimeEventType =
  | 'direct_messages_changed'
  | 'notifications_changed'
  | 'social_access_changed'
  | 'global_chat_changed'

/** Sends an event to every open tab of a user. */
export function sendRealtimeEvent(world: World, accountId: string, type: RealtimeEventType): void {
  for (const connection of realtimeConnections(world)) {
    if (connection.accountId === accountId) connection.socket.send(JSON.stringify({ type }))
  }
}
