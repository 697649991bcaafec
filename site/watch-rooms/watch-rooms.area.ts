/*
 * Exposes watch rooms over HTTP and a socket. A client creates or joins a room, requests a ticket,
 * and opens the socket with it; from then on, events and commands pass between the socket and the
 * `WatchRoom`. The routes for chat, leaving, finishing and tickets share `requireRoom`, which
 * admits the viewer again if their membership has lapsed.
 */
import { isCommandAckResponse } from '@/shared/contracts/auth.contract'
import { isRealtimeTicket } from '@/shared/contracts/viewer-events.contract'
import {
  isWatchChatHistory,
  isWatchRoom,
  isWatchRoomCreateRequest,
  isWatchRoomJoinRequest,
  isWatchRoomList,
  validateWatchCommand,
  validateWatchServerEvent,
} from '@/shared/contracts/watch-rooms.contract'
import { ApiError, type Area } from '../api'
import { catalog } from '../catalog/catalog'
import { randomToken, requireViewer } from '../people/accounts'
import { connectToRoom } from '../room-socket'
import { stateSlice } from '../state-and-clock'
import { offerRoomBot, restartEndedVideo } from './room-bots'
import type { WatchRoom } from './watch-room'
import { watchRooms } from './watch-rooms'

/**
 * The ticket carries the room and the user, so the socket needs no other proof of who is
 * connecting.
 */
const tickets = stateSlice(() => new Map<string, { room: WatchRoom; userId: string }>())

export const area: Area = (api, sockets) => {
  const createRoute = {
    body: isWatchRoomCreateRequest,
    response: isWatchRoom,
    status: 201,
  } as const
  api.on('post', '/watch/rooms', createRoute, (call) => {
    const room = watchRooms(call.world).create(requireViewer(call).profile.id, call.body)
    // The bot decides after a delay whether to join, so the response does not include it.
    offerRoomBot(call.world, room)
    return room.payload
  })

  api.on('get', '/watch/rooms/public', { response: isWatchRoomList }, (call) => {
    requireViewer(call)
    const titles = catalog(call.world)
    const rooms = watchRooms(call.world).public.map(({ payload }) => payload)
    // Rooms stay open when their title is hidden, but are not listed.
    return { items: rooms.filter(({ anime_id }) => !titles.isHidden(anime_id)) }
  })

  const joinRoute = { body: isWatchRoomJoinRequest, response: isWatchRoom }
  api.on('post', '/watch/rooms/:id/join', joinRoute, (call) => {
    const { id } = requireViewer(call).profile
    const room = watchRooms(call.world).require(call.params['id'])
    // Runs before the payload is built, so the viewer receives the restarted position. It has no
    // effect while a real user is connected.
    restartEndedVideo(room)
    room.join(id, call.body.invite_token)
    return room.payload
  })

  type RoomCall = Parameters<typeof requireViewer>[0] & { params: { [id: string]: string } }
  const requireRoom = (call: RoomCall) => {
    const userId = requireViewer(call).profile.id
    const room = watchRooms(call.world).require(call.params['id'])
    // Throws for viewers who may not enter, so the routes below need no access check of their own.
    room.rejoin(userId)
    return { room, userId }
  }

  api.on('get', '/watch/rooms/:id/chat', { response: isWatchChatHistory }, (call) => ({
    messages: requireRoom(call).room.chat,
  }))

  api.on('post', '/watch/rooms/:id/leave', { response: isCommandAckResponse }, (call) => {
    const { room, userId } = requireRoom(call)
    room.leave(userId)
    return { ok: true as const }
  })

  api.on('post', '/watch/rooms/:id/finish', { response: isCommandAckResponse }, (call) => {
    const { room, userId } = requireRoom(call)
    // Other members can leave, but cannot end the room for everyone.
    if (room.creatorId !== userId) throw new ApiError(403, 'FORBIDDEN')
    room.finish()
    return { ok: true as const }
  })

  api.on('post', '/watch/rooms/:id/ws-ticket', { response: isRealtimeTicket }, (call) => {
    const ticket = randomToken()
    // `requireRoom` runs before `set`, so a refused viewer leaves no ticket behind.
    tickets(call.world).set(ticket, requireRoom(call))
    return { ticket }
  })

  sockets.on('/watch/rooms/:id/ws', (socket, { world, query }) => {
    const ticket = query.get('ticket') ?? ''
    const admission = tickets(world).get(ticket)
    // Deleted on first use: a second socket with the same ticket is closed with 4001, like one
    // with an unknown ticket.
    tickets(world).delete(ticket)
    if (!admission) return socket.close(4001)
    const { room, userId } = admission
    const contract = { event: validateWatchServerEvent, command: validateWatchCommand }
    connectToRoom(socket, contract, (receive) => {
      // One object serves connecting, commands and disconnecting, because the room finds it by
      // identity. The room calls `close` when the user leaves, which also closes their other tabs.
      const connection = { userId, receive, close: () => socket.close(4003) }
      room.connect(connection)
      return {
        handleCommand: (command) => room.handleCommand(connection, command),
        disconnect: () => room.disconnect(connection),
      }
    })
  })
}
