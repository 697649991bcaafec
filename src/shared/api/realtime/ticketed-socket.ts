import { isRealtimeTicket } from '@/shared/contracts/viewer-events.contract'
import { realtimeOrigin } from '@/shared/env'
import { RealtimeConnectionError } from '../errors/api-errors'
import { apiClient } from '../http/api-client'
import { withoutToast } from '../http/request-options'

interface Channel {
  /** The API path under which the channel has its `/ws-ticket` and `/ws`. */
  path: string
  /** The error message for an invalid ticket. */
  ticketProblem: string
}

/** Each ticket opens one socket. */
export async function openTicketedSocket(
  { path, ticketProblem }: Channel,
  signal: AbortSignal,
): Promise<WebSocket> {
  const response = await apiClient.post(`${path}/ws-ticket`, undefined, withoutToast({ signal }))
  if (!isRealtimeTicket(response)) {
    throw new RealtimeConnectionError(false, new TypeError(ticketProblem))
  }
  signal.throwIfAborted()
  const ticket = encodeURIComponent(response.ticket)
  return new WebSocket(`${realtimeOrigin()}/api/v1${path}/ws?ticket=${ticket}`)
}
