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
  const opening = { body: validateWatchSessionStart, reply: validateWatchSession }
  api.on('post', '/me/watch-sessions', opening, (call) => {
    if (call.body.user_id !== requireViewer(call).profile.id) {
      throw new ApiError(409, 'WATCH_SESSION_OWNER_CHANGED')
    }
    return openWatchSession(call.world, call.body)
  })

  const reporting = { body: validateWatchProgressReport, reply: validateWatchProgressResult }
  api.on('post', '/me/watch-progress', reporting, (call) =>
    recordWatchProgress(call.world, requireViewer(call).profile.id, call.body),
  )
}
