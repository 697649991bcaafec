/*
 * Issues tickets to signed-in users and turns a ticket into a registered socket. sendRealtimeEvent
 * goes through the registered sockets to reach a user's open tabs.
 */
import { isRealtimeTicket } from '@/shared/contracts/viewer-events.contract'
import type { Area } from '../api'
import { randomToken, requireViewer } from './accounts'
import { realtimeConnections, realtimeTickets } from './realtime'

export const area: Area = (api, sockets) => {
  api.on('post', '/presence/heartbeat', {}, () => undefined)

  api.on('post', '/me/realtime/ws-ticket', { response: isRealtimeTicket }, (call) => {
    const ticket = randomToken()
    realtimeTickets(call.world).set(ticket, requireViewer(call).profile.id)
    return { ticket }
  })

  sockets.on('/me/realtime/ws', (socket, { world, query }) => {
    const ticket = query.get('ticket') ?? ''
    const accountId = realtimeTickets(world).get(ticket)
    // Removed before the check, so a ticket can't be used twice.
    realtimeTickets(world).delete(ticket)
    if (!accountId) return socket.close(4001)
    const entry = { accountId, socket }
    realtimeConnections(world).add(entry)
    // The set compares by identity. Without this removal, events would still be sent to closed
    // sockets.
    socket.on('close', () => realtimeConnections(world).delete(entry))
    socket.on('message', () => socket.send('{"type":"pong"}'))
  })
}
