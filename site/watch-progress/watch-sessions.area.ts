/*
 * Connects the two watch-session routes to the session logic, with the viewer as the owner.
 * Starting a session compares the user id in the body with the viewer, while a progress report
 * takes the id from the viewer alone.
 */
import {
  validateWatchProgressReport,
  validateWatchProgressResult,
  validateWatchSession,
  validateWatchSessionStart,
} from '@/shared/contracts/watch-sessions.contract'
import { ApiError, type Area } from '../api'
import { requireViewer } from '../people/accounts'
import { openWatchSession, recordWatchProgress } from './watch-sessions'

export const area: Area = (api) => {
  const startRoute = { body: validateWatchSessionStart, response: validateWatchSession }
  api.on('post', '/me/watch-sessions', startRoute, (call) => {
    // The session is opened under the id from the body, so a page still holding a previous
    // account's id gets a conflict instead of a session.
    if (call.body.user_id !== requireViewer(call).profile.id) {
      throw new ApiError(409, 'WATCH_SESSION_OWNER_CHANGED')
    }
    return openWatchSession(call.world, call.body)
  })

  const progressRoute = { body: validateWatchProgressReport, response: validateWatchProgressResult }
  api.on('post', '/me/watch-progress', progressRoute, (call) =>
    recordWatchProgress(call.world, requireViewer(call).profile.id, call.body),
  )
}
