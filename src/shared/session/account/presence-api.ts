import { withoutToast } from '@/shared/api/call-options'
import { apiClient } from '@/shared/api/client'

export function sendPresenceHeartbeat(signal: AbortSignal): Promise<void> {
  return apiClient.empty('POST', '/presence/heartbeat', undefined, withoutToast({ signal }))
}
