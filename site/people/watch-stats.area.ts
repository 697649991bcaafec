/*
 * Serves a user's watch statistics after two checks, one for a single account that keeps them
 * hidden and one for access in general.
 */
import { isWatchStats } from '@/shared/contracts/watch-stats.contract'
import { type Area, Refusal } from '../api'
import { personId } from '../seed/people'
import { closedTo, viewerOf } from './accounts'
import { mayLookAt, requireNamed } from './social-graph'
import { watchStatsOf } from './watch-stats'

/** Lev would rather not say how many nights it was. */
const isHidden = (person: string) => person === personId('lev_v_teni')

export const area: Area = (api) => {
  api.on('get', '/users/:username/watch-stats', { reply: isWatchStats }, (call) => {
    const account = requireNamed(call)
    const viewer = viewerOf(call)
    const { id } = account.profile
    // Applies even to viewers whom the next check would admit; the account's owner still gets
    // through.
    if (isHidden(id) && viewer !== account) throw new Refusal(403, 'WATCH_STATS_PRIVATE')
    if (!mayLookAt(call.world, account, viewer)) throw closedTo(viewer, 'WATCH_STATS_PRIVATE')
    return watchStatsOf(call.world, id)
  })
}
