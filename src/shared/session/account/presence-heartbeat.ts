/*
 * Tells the server at a fixed interval that the viewer is present. `PresenceHeartbeat` starts the
 * heartbeats once the viewer is known and restarts them when the viewer changes. A failure is only
 * logged, and the next tick tries again.
 */
import { useEffect } from 'react'
import { AppError, errorName } from '@/shared/api/errors/api-errors'
import { presenceConfig } from '@/shared/contracts/tables/realtime'
import { useAuthSession } from '../use-auth-session'
import { sendPresenceHeartbeat } from './presence-api'

/** Sends heartbeats while the page is visible. Returns a function that stops it. */
function startPresenceHeartbeat(): () => void {
  const controller = new AbortController()
  const { signal } = controller
  let isSending = false

  async function sendHeartbeat(): Promise<void> {
    // Heartbeats are skipped rather than queued, so a slow request never overlaps with the next.
    if (isSending || document.visibilityState !== 'visible') return
    isSending = true
    try {
      await sendPresenceHeartbeat(signal)
    } catch (error) {
      if (signal.aborted) return
      const details = error instanceof AppError && { code: error.code, status: error.status }
      console.error('Presence heartbeat failed', details || errorName(error))
    } finally {
      isSending = false
    }
  }

  const timer = setInterval(sendHeartbeat, presenceConfig.heartbeatIntervalMs)
  // Sends one as soon as the page becomes visible again, without waiting for the timer.
  document.addEventListener('visibilitychange', sendHeartbeat, { signal })
  void sendHeartbeat()
  return () => {
    controller.abort()
    clearInterval(timer)
  }
}

/** Guests count too, but nobody does before the first session check. */
export function PresenceHeartbeat(): null {
  const { status, user } = useAuthSession()
  // A string, so that a new user object with the same id doesn't restart the heartbeats.
  const viewer = status === 'guest' ? status : user?.id
  useEffect(() => (viewer ? startPresenceHeartbeat() : undefined), [viewer])
  return null
}
