/*
 * Decides whether a failed realtime connection is worth another attempt.
 */
import { realtimeSocketConfig } from '@/shared/contracts/tables/realtime'
import { ApiProtocolError, isPermanentError, RealtimeConnectionError } from '../errors/api-errors'

/** No reconnecting after these close codes. */
export const terminalCloseCodeSet: ReadonlySet<number> = new Set(
  realtimeSocketConfig.terminalCloseCodes,
)

export function toRealtimeConnectionError(error: unknown): RealtimeConnectionError {
  // Keeps the verdict that the error already carries.
  if (error instanceof RealtimeConnectionError) return error
  return new RealtimeConnectionError(isRetryable(error), error)
}

function isRetryable(error: unknown): boolean {
  // A gateway's 502 page may go away, but an unreadable response with status 200 would come again.
  if (error instanceof ApiProtocolError) return error.status >= 500
  return !isPermanentError(error)
}
