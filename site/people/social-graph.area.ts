/*
 * Defines the HTTP routes for following, blocking, listing relations and answering follow
 * requests. Routes that act on another user first turn the path into a pair of ids through
 * `requireUserPair`, then read or change the relation lists held by `socialGraph`. Direction
 * matters throughout: a follow route passes the viewer first, while accept and reject pass the
 * viewer second, because there the other user is the one who asked. Lists share `pageOf`, which
 * cuts the page before building its items.
 */
import {
  type SocialPaginationRequest,
  validateSocialPaginationRequest,
} from '@/shared/contracts/notifications.contract'
import {
  isFollowRequestList,
  isSocialUserList,
  type UserSummaryResponse,
} from '@/shared/contracts/social-graph.contract'
import { socialPaging } from '@/shared/contracts/tables/profiles'
import { ApiError, type Area, type Call, withNumbers } from '../api'
import { addNotification } from '../social/notifications'
import type { World } from '../state-and-clock'
import { accessDenied, accounts, requireViewer, viewerOf } from './accounts'
import { sendRealtimeEvent } from './realtime'
import { canViewProfile, requireNamedAccount, socialGraph } from './social-graph'

/**
 * Fails with 404 when an id has no account, so one such id in a page makes the whole list request
 * fail.
 */
function summary(world: World, userId: string): UserSummaryResponse {
  const account = accounts(world).all.get(userId)
  if (!account) throw new ApiError(404, 'NOT_FOUND')
  const { id, username, name, avatar, badges } = account.profile
  return { id, username, name, avatar, badges }
}

type PageCall = Call<undefined, SocialPaginationRequest>

/**
 * Entries are converted after slicing, so `read` runs just for the page, while `total` counts the
 * full list. With 25 entries, offset 20 and limit 10 give 5 items and a total of 25.
 */
function pageOf<Entry, Item>(call: PageCall, all: Entry[], read: (entry: Entry) => Item) {
  const { offset = 0, limit = socialPaging.defaultPageSize } = call.query
  return { items: all.slice(offset, offset + limit).map(read), total: all.length }
}

/** Users with their relationship to the viewer. */
function userPage(call: PageCall, people: string[]) {
  const viewer = viewerOf(call)?.profile.id
  return pageOf(call, people, (id) => ({
    ...summary(call.world, id),
    follow_status: viewer ? socialGraph(call.world).status(viewer, id) : ('none' as const),
  }))
}

/** The ids of the viewer and of the user whom the path names. */
function requireUserPair(call: Call<undefined, unknown>): [viewer: string, other: string] {
  const viewer = requireViewer(call).profile.id
  const other = requireNamedAccount(call).profile.id
  // The graph's own methods accept equal ids, so this check is what keeps a user from following or
  // blocking themselves through these routes.
  if (viewer === other) throw new ApiError(403, 'FORBIDDEN')
  return [viewer, other]
}

export const area: Area = (api) => {
  const { world } = api
  const graph = () => socialGraph(world)
  const listRoute = {
    query: validateSocialPaginationRequest,
    readQuery: withNumbers('offset', 'limit'),
  }

  api.on('post', '/users/:username/follow', {}, (call) => {
    const [viewer, other] = requireUserPair(call)
    if (graph().isBlockedEitherWay(viewer, other)) throw new ApiError(403, 'FORBIDDEN')
    // A repeated follow ends quietly here, whether it is accepted or pending. Without this,
    // `follow` and `requestFollow` would add a second relation, and the other user would be
    // notified again.
    if (graph().status(viewer, other) !== 'none') return
    const needsRequest = requireNamedAccount(call).profile.is_private
    if (needsRequest) graph().requestFollow(viewer, other)
    else graph().follow(viewer, other)
    addNotification(world, other, viewer, {
      type: needsRequest ? 'follow_request' : 'new_follower',
    })
  })

  api.on('delete', '/users/:username/follow', {}, (call) => {
    // Also withdraws a pending request, since `unfollow` clears both lists. It does nothing when
    // there is no relation.
    graph().unfollow(...requireUserPair(call))
  })

  for (const list of ['followers', 'following'] as const) {
    api.on(
      'get',
      `/users/:username/${list}`,
      { ...listRoute, response: isSocialUserList },
      (call) => {
        const person = requireNamedAccount(call)
        const viewer = viewerOf(call)
        // Must run before the lists are read: the graph returns ids to whoever asks and knows
        // nothing of privacy.
        if (!canViewProfile(world, person, viewer))
          throw accessDenied(viewer, 'SOCIAL_GRAPH_PRIVATE')
        const { id } = person.profile
        return userPage(
          call,
          list === 'followers' ? graph().followersOf(id) : graph().followedBy(id),
        )
      },
    )
  }

  for (const [method, change] of [
    ['post', 'block'],
    ['delete', 'unblock'],
  ] as const) {
    api.on(method, '/users/:username/block', {}, (call) => {
      // Blocks are not checked here, so a user who has been blocked can still block in return.
      const [viewer, other] = requireUserPair(call)
      graph()[change](viewer, other)
      sendRealtimeEvent(world, other, 'social_access_changed')
    })
  }

  api.on('get', '/me/blocked', { ...listRoute, response: isSocialUserList }, (call) =>
    userPage(call, graph().blockedBy(requireViewer(call).profile.id)),
  )

  api.on('get', '/me/followers/pending', { ...listRoute, response: isFollowRequestList }, (call) =>
    pageOf(
      call,
      graph().requestsTo(requireViewer(call).profile.id),
      ({ id, from, created_at }) => ({ id, follower: summary(world, from), created_at }),
    ),
  )

  api.on('post', '/me/followers/:username/accept', {}, (call) => {
    const [viewer, other] = requireUserPair(call)
    // The arguments are reversed because the request runs from the other user to the viewer.
    // Without this check a viewer could make someone follow them who never asked.
    if (graph().status(other, viewer) !== 'pending') throw new ApiError(404, 'NOT_FOUND')
    graph().follow(other, viewer)
    sendRealtimeEvent(world, other, 'social_access_changed')
    addNotification(world, other, viewer, { type: 'follow_accepted' })
  })

  api.on('delete', '/me/followers/:username/reject', {}, (call) => {
    const [viewer, other] = requireUserPair(call)
    // `unfollow` would remove an accepted follow too, so this limits the route to requests that
    // are still pending.
    if (graph().status(other, viewer) !== 'pending') throw new ApiError(404, 'NOT_FOUND')
    graph().unfollow(other, viewer)
    sendRealtimeEvent(world, other, 'social_access_changed')
  })
}
