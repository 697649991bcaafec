/*
 * Serves a user's watch statistics after two privacy checks: one for the user with hidden
 * statistics, one for the visibility of the profile.
 */
import { isWatchStats } from '@/shared/contracts/watch-stats.contract'
import { ApiError, type Area } from '../api'
import { accessDenied, viewerOf } from '../people/accounts'
import { canViewProfile, requireNamedAccount } from '../people/social-graph'
import { personId } from '../seed/people'
import { watchStatsOf } from './watch-stats'

/** One user hides their statistics. */
const isHidden = (userId: string) => userId === personId('lev_v_teni')

export const area: Area = (api) => {
  api.on('get', '/users/:username/watch-stats', { response: isWatchStats }, (call) => {
    const account = requireNamedAccount(call)
    const viewer = viewerOf(call)
    const { id } = account.profile
    // Owners still see their own hidden statistics. The comparison is by identity, so both helpers
    // must return the same account object for the same user.
    if (isHidden(id) && viewer !== account) throw new ApiError(403, 'WATCH_STATS_PRIVATE')
    if (!canViewProfile(call.world, account, viewer))
      throw accessDenied(viewer, 'WATCH_STATS_PRIVATE')
    return watchStatsOf(call.world, id)
  })
}
