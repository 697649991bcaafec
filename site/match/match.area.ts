/*
 * Offers match rooms over HTTP and a socket. A signed-in user creates or joins a session, then
 * asks for a ticket, which the socket route exchanges for the room and the user id. From there the
 * connection receives the room's events and passes commands to it until it is closed.
 */
import { isCommandAckResponse } from '@/shared/contracts/auth.contract'
import {
  validateMatchCommand,
  validateMatchJoinRequest,
  validateMatchServerEvent,
  validateMatchSession,
} from '@/shared/contracts/match.contract'
import { isRealtimeTicket } from '@/shared/contracts/viewer-events.contract'
import type { Area } from '../api'
import { randomToken, requireViewer } from '../people/accounts'
import { connectToRoom } from '../room-socket'
import { stateSlice } from '../state-and-clock'
import { offerMatchBot } from './match-bot'
import { type MatchRoom, matchSessions } from './match-sessions'

const tickets = stateSlice(() => new Map<string, { room: MatchRoom; userId: string }>())

export const area: Area = (api, sockets) => {
  const sessionRoute = { response: validateMatchSession }
  api.on('post', '/match/sessions', { ...sessionRoute, status: 201 }, (call) => {
    const room = matchSessions(call.world).create(requireViewer(call).profile.id)
    // Only sets a timer, so the response still shows a session without a partner.
    offerMatchBot(call.world, room)
    return room.session
  })

  const joinRoute = { ...sessionRoute, body: validateMatchJoinRequest }
  api.on('post', '/match/sessions/join', joinRoute, (call) => {
    const { id } = requireViewer(call).profile
    return matchSessions(call.world).join(call.body.code, id).session
  })

  // Checks both sign-in and membership, so the routes below need no checks of their own.
  const requireRoom = (
    call: Parameters<typeof requireViewer>[0] & { params: { [id: string]: string } },
  ) => matchSessions(call.world).require(call.params['id'], requireViewer(call).profile.id)

  api.on('get', '/match/sessions/:id', sessionRoute, (call) => requireRoom(call).session)

  api.on('post', '/match/sessions/:id/finish', { response: isCommandAckResponse }, (call) => {
    requireRoom(call).finish()
    return { ok: true as const }
  })

  api.on('post', '/match/sessions/:id/ws-ticket', { response: isRealtimeTicket }, (call) => {
    const ticket = randomToken()
    const room = requireRoom(call)
    // Stored only after requireRoom has passed. The ticket carries that permission to the socket
    // route, which doesn't look at the session cookie.
    tickets(call.world).set(ticket, { room, userId: requireViewer(call).profile.id })
    return { ticket }
  })

  sockets.on('/match/sessions/:id/ws', (socket, { world, query }) => {
    const ticket = query.get('ticket') ?? ''
    const admission = tickets(world).get(ticket)
    // Deleted whether or not it was found, so a ticket opens one connection and a reconnect needs
    // a new one.
    tickets(world).delete(ticket)
    if (!admission) return socket.close(4001)
    const { room, userId } = admission
    const contract = { event: validateMatchServerEvent, command: validateMatchCommand }
    connectToRoom(socket, contract, (receive) => {
      // The room keeps connections in a set, so disconnect must get the very object that connect
      // got.
      const connection = { userId, receive }
      room.connect(connection)
      return {
        // The user id comes from the ticket, not from the command, so a client can't vote for the
        // other member.
        handleCommand: (command) => room.handleCommand(userId, command),
        disconnect: () => room.disconnect(connection),
      }
    })
  })
}
