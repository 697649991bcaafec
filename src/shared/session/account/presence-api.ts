/*
 * Sends one presence heartbeat as a POST without a body, passing on the caller's signal.
 */
import { apiClient } from '@/shared/api/http/api-client'
import { withoutToast } from '@/shared/api/http/request-options'

export function sendPresenceHeartbeat(signal: AbortSignal): Promise<void> {
  return apiClient.empty('POST', '/presence/heartbeat', undefined, withoutToast({ signal }))
}
