/*
 * Ties the general reconnecting socket to one room and its message types. Incoming values are
 * checked before onMessage gets them, and outgoing commands before they reach the socket.
 */
import type { RealtimeConnectionError } from '@/shared/api/errors/api-errors'
import { useReconnectingWebSocket } from '@/shared/api/realtime/use-reconnecting-web-socket'
import { requireValid } from '@/shared/contracts/require-valid'
import {
  validateWatchCommand,
  validateWatchServerEvent,
  type WatchCommand,
  type WatchServerEvent,
} from '@/shared/contracts/watch-rooms.contract'
import { openWatchRoomSocket } from '../watch-rooms-api'

interface RoomSocketOptions {
  roomId: string
  enabled: boolean
  onOpen: () => void
  onMessage: (event: WatchServerEvent) => void
  onConnectionError: (error: RealtimeConnectionError) => void
}

/** The room's WebSocket. Validates all messages in both directions. */
export function useWatchRoomSocket({ roomId, ...options }: RoomSocketOptions) {
  // The unchecked send is taken out of the result, so callers are left with sendRaw and can't
  // bypass the validation.
  const { send, ...socket } = useReconnectingWebSocket({
    ...options,
    key: roomId,
    connect: (signal) => openWatchRoomSocket(roomId, signal),
    parseMessage: (value) => requireValid(value, validateWatchServerEvent, 'Invalid watch event'),
  })
  // Returns what send returns, which tells the chat and the queue whether the command went out. An
  // invalid command doesn't get as far as send.
  const sendRaw = (command: WatchCommand) =>
    send(requireValid(command, validateWatchCommand, 'Некорректная команда совместного просмотра'))
  return { ...socket, sendRaw }
}
