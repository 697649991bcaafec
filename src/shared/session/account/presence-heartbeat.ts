import { useEffect } from 'react'
import { AppError, errorName } from '@/shared/api/errors/api-errors'
import { presenceConfig } from '@/shared/contracts/tables/realtime'
import { useAuthSession } from '../use-auth-session'
import { sendPresenceHeartbeat } from './presence-api'

/** Tells the server now, and from time to time, that somebody looks at the page. Returns what ends it. */
function startPresenceHeartbeat(): () => void {
  const ending = new AbortController()
  const { signal } = ending
  let beating = false

  async function beat(): Promise<void> {
    if (beating || document.visibilityState !== 'visible') return
    beating = true
    try {
      await sendPresenceHeartbeat(signal)
    } catch (error) {
      if (signal.aborted) return
      const refusal = error instanceof AppError && { code: error.code, status: error.status }
      console.error('Presence heartbeat failed', refusal || errorName(error))
    } finally {
      beating = false
    }
  }

  const timer = setInterval(beat, presenceConfig.heartbeatIntervalMs)
  document.addEventListener('visibilitychange', beat, { signal })
  void beat()
  return () => {
    ending.abort()
    clearInterval(timer)
  }
}

/** Counts the viewer as present, guests as well; not before it is known who the viewer is. */
export function PresenceHeartbeat(): null {
  const { status, user } = useAuthSession()
  const viewer = status === 'guest' ? status : user?.id
  useEffect(() => (viewer ? startPresenceHeartbeat() : undefined), [viewer])
  return null
}
