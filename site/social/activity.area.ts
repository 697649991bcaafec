/*
 * Registers the route for the viewer's activity feed, which returns one page of events and a
 * cursor for the next.
 */
import { validateActivityPage } from '@/shared/contracts/activity.contract'
import { validateFeedPageRequest } from '@/shared/contracts/posts.contract'
import { feedPaging } from '@/shared/contracts/tables/posts'
import { type Area, withNumbers } from '../api'
import { pageAfterCursor } from '../cursor-pagination'
import { requireViewer } from '../people/accounts'
import { activity } from './activity'

export const area: Area = (api) => {
  const listRoute = {
    query: validateFeedPageRequest,
    readQuery: withNumbers('limit'),
    response: validateActivityPage,
  }
  api.on('get', '/me/feed', listRoute, (call) => {
    const all = activity(call.world)
    // `withNumbers` lists `limit` because query values arrive as text.
    const { after_id, limit = feedPaging.feedPageSize } = call.query
    const { items, next_cursor } = pageAfterCursor(
      all.feedOf(requireViewer(call).profile.id),
      after_id,
      limit,
    )
    // Events are converted after paging, so just those of the requested page are read.
    return { items: items.map((event) => all.read(event)), next_cursor }
  })
}
