import { isRealtimeTicket } from '@/shared/contracts/viewer-events.contract'
import { realtimeOrigin } from '@/shared/env'
import { RealtimeConnectionError } from '../errors/api-errors'
import { apiClient } from '../http/api-client'
import { withoutToast } from '../http/request-options'

interface Channel {
  /** Where the channel stands under the API: its ticket and its socket hang below. */
  path: string
  /** The error's text for a ticket that breaks its contract; it names the connection. */
  ticketProblem: string
}

/** Opens one socket of a live channel, with a ticket that is good for this one alone. */
export async function openTicketedSocket(
  { path, ticketProblem }: Channel,
  signal: AbortSignal,
): Promise<WebSocket> {
  const reply = await apiClient.post(`${path}/ws-ticket`, undefined, withoutToast({ signal }))
  if (!isRealtimeTicket(reply)) {
    throw new RealtimeConnectionError(false, new TypeError(ticketProblem))
  }
  signal.throwIfAborted()
  const ticket = encodeURIComponent(reply.ticket)
  return new WebSocket(`${realtimeOrigin()}/api/v1${path}/ws?ticket=${ticket}`)
}
