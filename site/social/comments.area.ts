/*
 * Defines the routes to list, write, delete and like the comments of a post. Handlers find the
 * viewer first, then the post, then the comment within that post, so a comment id under the wrong
 * post is not found. Lists work without a signed-in viewer, while changes require one. The comment
 * store does the lookups and builds the responses.
 */
import {
  validateComment,
  validateCommentCreateRequest,
  validateCommentLike,
  validateCommentPage,
  validateCommentPageRequest,
  validateReplyPage,
} from '@/shared/contracts/comments.contract'
import { ApiError, type Area, withNumbers } from '../api'
import { pageAfterCursor } from '../cursor-pagination'
import { requireViewer, viewerOf } from '../people/accounts'
import { comments } from './comments'
import { posts } from './posts'

const commentPageSize = 10
const replyPageSize = 5

export const area: Area = (api) => {
  const pagingRoute = { query: validateCommentPageRequest, readQuery: withNumbers('limit') }

  const rootPages = { ...pagingRoute, response: validateCommentPage }
  api.on('get', '/posts/:postId/comments', rootPages, (call) => {
    const viewer = viewerOf(call)
    const all = comments(call.world)
    const { id } = posts(call.world).requireOpen(call.params['postId'], viewer)
    const { after_id, limit = commentPageSize } = call.query
    const { items, next_cursor } = pageAfterCursor(all.rootsOf(id), after_id, limit)
    return { items: items.map((comment) => all.readRoot(comment, viewer)), next_cursor }
  })

  const replyPages = { ...pagingRoute, response: validateReplyPage }
  api.on('get', '/posts/:postId/comments/:commentId/replies', replyPages, (call) => {
    const viewer = viewerOf(call)
    const all = comments(call.world)
    const { id } = posts(call.world).requireOpen(call.params['postId'], viewer)
    // The id should be that of a root comment. Replies store the top of their thread as root, even
    // when they answer another reply, so a reply's id gives an empty page.
    const root = all.require(id, call.params['commentId'])
    const { after_id, limit = replyPageSize } = call.query
    const { items, next_cursor } = pageAfterCursor(all.thread(root), after_id, limit)
    return { items: items.map((reply) => all.readReply(reply, viewer)), next_cursor }
  })

  const createRoute = { body: validateCommentCreateRequest, response: validateComment }
  api.on('post', '/posts/:postId/comments', { ...createRoute, status: 201 }, (call) => {
    const viewer = requireViewer(call)
    const all = comments(call.world)
    const { id } = posts(call.world).requireOpen(call.params['postId'], viewer)
    return all.read(all.create(id, viewer, call.body), viewer)
  })

  api.on('delete', '/posts/:postId/comments/:commentId', {}, (call) => {
    const { id: viewerId } = requireViewer(call).profile
    const post = posts(call.world).require(call.params['postId'])
    const comment = comments(call.world).require(post.id, call.params['commentId'])
    // Both the author of the comment and the author of the post may delete it.
    if (viewerId !== comment.user_id && viewerId !== post.user_id) {
      throw new ApiError(403, 'COMMENT_DELETE_FORBIDDEN')
    }
    // Only the text goes. The record stays, because replies refer to it by id and the thread still
    // shows its place. Deleting it again changes nothing.
    comment.body = null
  })

  // Both methods share a handler that differs in one call on the set of likes. Liking twice or
  // removing a missing like leaves the set as it was, so requests can be repeated.
  for (const method of ['post', 'delete'] as const) {
    const likeRoute = { response: validateCommentLike }
    api.on(method, '/posts/:postId/comments/:commentId/like', likeRoute, (call) => {
      const viewer = requireViewer(call)
      const { id } = posts(call.world).requireOpen(call.params['postId'], viewer)
      const comment = comments(call.world).require(id, call.params['commentId'])
      // The lookup above still finds deleted comments, so they are refused here with the same
      // error as unknown ones.
      if (comment.body === null) throw new ApiError(404, 'COMMENT_NOT_FOUND')
      comment.likes[method === 'post' ? 'add' : 'delete'](viewer.profile.id)
      return comments(call.world).countLikes(comment, viewer)
    })
  }
}
