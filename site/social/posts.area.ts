/*
 * Registers the HTTP routes for the feed, a user's posts, and creating, reading, changing, liking
 * and deleting single posts. Handlers find the viewer, pick a lookup that matches what the viewer
 * may do, and pass the result through the post state's read, which decides how much of a post is
 * shown. Changes to a post's visibility or its deletion are limited to its author, and that check
 * is made here, not in the post state.
 */
import {
  type FeedPageRequest,
  validateAttachmentCollections,
  validateFeedPageRequest,
  validatePost,
  validatePostCreateRequest,
  validatePostLike,
  validatePostPage,
  validatePostVisibilityRequest,
} from '@/shared/contracts/posts.contract'
import { feedPaging } from '@/shared/contracts/tables/posts'
import { ApiError, type Area, type Call, withNumbers } from '../api'
import { pageAfterCursor } from '../cursor-pagination'
import { requireViewer, viewerOf } from '../people/accounts'
import { requireNamedAccount, requireViewableAccount } from '../people/social-graph'
import { notifySubscribers } from './notifications'
import { collectionsOf, type Post, posts } from './posts'

export const area: Area = (api) => {
  const listRoute = {
    query: validateFeedPageRequest,
    readQuery: withNumbers('limit'),
    response: validatePostPage,
  }
  // Cuts the page out of the full list first and converts only those posts. Posts the viewer may
  // not read are not filtered out: they come back locked and still count towards the limit.
  const page = (call: Call<unknown, FeedPageRequest>, list: Post[]) => {
    const { after_id, limit = feedPaging.feedPageSize } = call.query
    const { items, next_cursor } = pageAfterCursor(list, after_id, limit)
    const viewer = viewerOf(call)
    return { items: items.map((post) => posts(call.world).read(post, viewer)), next_cursor }
  }

  api.on('get', '/me/posts/feed', listRoute, (call) =>
    page(call, posts(call.world).feedOf(requireViewer(call))),
  )

  api.on('get', '/users/:username/posts', listRoute, (call) => {
    const author = requireViewableAccount(call, requireNamedAccount(call).profile.id)
    return page(call, posts(call.world).by(author))
  })

  const createRoute = {
    body: validatePostCreateRequest,
    response: validatePost,
    status: 201 as const,
  }
  api.on('post', '/me/posts', createRoute, (call) => {
    const viewer = requireViewer(call)
    const post = posts(call.world).create(viewer, call.body)
    // Comes after create, which throws on a rejected post, so subscribers hear only of posts that
    // exist.
    notifySubscribers(call.world, viewer.profile.id, post.id)
    return posts(call.world).read(post, viewer)
  })

  const collectionsRoute = { response: validateAttachmentCollections }
  api.on('get', '/me/posts/attachment-collections', collectionsRoute, (call) => ({
    items: collectionsOf(call.world, requireViewer(call).profile.id),
  }))

  api.on('get', '/posts/:postId', { response: validatePost }, (call) => {
    const viewer = viewerOf(call)
    // Uses requireKnown and not requireOpen: a post the viewer may know of but not read is
    // answered in its locked form, not with an error.
    const post = posts(call.world).requireKnown(call.params['postId'], viewer)
    return posts(call.world).read(post, viewer)
  })

  api.on('delete', '/posts/:postId', {}, (call) => {
    const viewer = requireViewer(call)
    const post = posts(call.world).require(call.params['postId'])
    // The post state's delete does not check ownership, so this line has to come before it.
    if (post.user_id !== viewer.profile.id) throw new ApiError(403, 'POST_DELETE_FORBIDDEN')
    posts(call.world).delete(post)
  })

  const visibilityRoute = { body: validatePostVisibilityRequest, response: validatePost }
  api.on('patch', '/posts/:postId/visibility', visibilityRoute, (call) => {
    const viewer = requireViewer(call)
    const post = posts(call.world).require(call.params['postId'])
    if (post.user_id !== viewer.profile.id) throw new ApiError(403, 'POST_UPDATE_FORBIDDEN')
    posts(call.world).setVisibility(post, call.body.visibility)
    // Read again after the change, so the response carries the new visibility and updated_at.
    return posts(call.world).read(post, viewer)
  })

  // Liking and unliking differ only in the set operation, so one loop registers both routes.
  for (const method of ['post', 'delete'] as const) {
    api.on(method, '/posts/:postId/like', { response: validatePostLike }, (call) => {
      const viewer = requireViewer(call)
      const post = posts(call.world).requireOpen(call.params['postId'], viewer)
      // Repeating a like or removing one that isn't there leaves the set as it is, so the count
      // cannot drift.
      post.likes[method === 'post' ? 'add' : 'delete'](viewer.profile.id)
      return posts(call.world).countLikes(post, viewer)
    })
  }
}
