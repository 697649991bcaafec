import { realtimeSocketConfig } from '@/shared/contracts/tables/realtime'
import { ApiProtocolError, isPermanentError, RealtimeConnectionError } from '../errors/api-errors'

/** Close codes after which the server doesn't want us back. */
export const terminalCloseCodeSet: ReadonlySet<number> = new Set(
  realtimeSocketConfig.terminalCloseCodes,
)

/** Says of whatever broke a live connection whether trying again may help. */
export function toRealtimeConnectionError(failure: unknown): RealtimeConnectionError {
  if (failure instanceof RealtimeConnectionError) return failure
  return new RealtimeConnectionError(mayHeal(failure), failure)
}

function mayHeal(failure: unknown): boolean {
  if (failure instanceof ApiProtocolError) return failure.status >= 500
  return !isPermanentError(failure)
}
