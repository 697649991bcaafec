/*
 * Accepts heartbeats without acting on them and opens a user's event socket. A signed-in user
 * first gets a ticket over HTTP, and the socket route trades it for the account id.
 */
import { isRealtimeTicket } from '@/shared/contracts/viewer-events.contract'
import type { Area } from '../api'
import { requireViewer, secret } from './accounts'
import { channel, tickets } from './viewer-events'

export const area: Area = (api, sockets) => {
  api.on('post', '/presence/heartbeat', {}, () => undefined)

  api.on('post', '/me/realtime/ws-ticket', { reply: isRealtimeTicket }, (call) => {
    const ticket = secret()
    tickets(call.world).set(ticket, requireViewer(call).profile.id)
    return { ticket }
  })

  sockets.on('/me/realtime/ws', (socket, { world, query }) => {
    const ticket = query.get('ticket') ?? ''
    const accountId = tickets(world).get(ticket)
    // Removed at the first use, so each connection needs its own ticket.
    tickets(world).delete(ticket)
    if (!accountId) return socket.close(4001)
    const entry = { accountId, socket }
    channel(world).add(entry)
    // Must pass the same object that was added above.
    socket.on('close', () => channel(world).delete(entry))
    socket.on('message', () => socket.send('{"type":"pong"}'))
  })
}
