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
  const opening = { reply: validateMatchSession }
  api.on('post', '/match/sessions', { ...opening, status: 201 }, (call) => {
    const room = matchSessions(call.world).create(requireViewer(call).profile.id)
    offerMatchBot(call.world, room)
    return room.session
  })

  const joining = { ...opening, body: validateMatchJoinRequest }
  api.on('post', '/match/sessions/join', joining, (call) => {
    const { id } = requireViewer(call).profile
    return matchSessions(call.world).join(call.body.code, id).session
  })

  const roomOf = (
    call: Parameters<typeof requireViewer>[0] & { params: { [id: string]: string } },
  ) => matchSessions(call.world).require(call.params['id'], requireViewer(call).profile.id)

  api.on('get', '/match/sessions/:id', opening, (call) => roomOf(call).session)

  api.on('post', '/match/sessions/:id/finish', { reply: isCommandAckResponse }, (call) => {
    roomOf(call).finish()
    return { ok: true as const }
  })

  api.on('post', '/match/sessions/:id/ws-ticket', { reply: isRealtimeTicket }, (call) => {
    const ticket = randomToken()
    const room = roomOf(call)
    tickets(call.world).set(ticket, { room, userId: requireViewer(call).profile.id })
    return { ticket }
  })

  sockets.on('/match/sessions/:id/ws', (socket, { world, query }) => {
    const ticket = query.get('ticket') ?? ''
    const admitted = tickets(world).get(ticket)
    tickets(world).delete(ticket)
    if (!admitted) return socket.close(4001)
    const { room, userId } = admitted
    const contract = { event: validateMatchServerEvent, command: validateMatchCommand }
    connectToRoom(socket, contract, (receive) => {
      const end = { userId, receive }
      room.connect(end)
      return {
        obey: (command) => room.handleCommand(userId, command),
        leave: () => room.disconnect(end),
      }
    })
  })
}
