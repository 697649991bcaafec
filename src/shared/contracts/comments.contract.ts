/*
 * Describes comments, replies, their pages and the requests that load, create and like them. The
 * records are assembled by spreading: a written or deleted body is combined with the parent ids of
 * a root or a reply, which yields four shapes. Lists use the two shapes of their own level, while
 * a single comment may have any of the four.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { AuthorResponse } from './posts.contract'
import { Username } from './profiles.contract'
import { count, cursorPage, dateTime, nullable, record, uuid } from './schemas'
import { postLimits } from './tables/posts'

// Comments have two levels: a reply to a reply also belongs to the thread of the root comment.

const place = {
  id: uuid,
  post_id: uuid,
  user_id: uuid,
  replies_count: count,
  created_at: dateTime,
}

/**
 * The literal in `is_deleted` is what separates the shapes: once it is known to be false, `body`
 * narrows to a string.
 */
const written = {
  ...place,
  is_deleted: Type.Literal(false),
  ...AuthorResponse.properties,
  body: Type.String(),
  likes_count: count,
  viewer_has_liked: Type.Boolean(),
}

/** Deleted comments stay in the list, because they may have replies. */
const deleted = {
  ...place,
  is_deleted: Type.Literal(true),
  username: Type.Null(),
  name: Type.Null(),
  avatar: Type.Null(),
  body: Type.Null(),
  likes_count: Type.Literal(0),
  viewer_has_liked: Type.Literal(false),
}

/**
 * The two ids are null together or set together; a record with just one of them matches no shape.
 */
const asRoot = { parent_comment_id: Type.Null(), root_comment_id: Type.Null() }
/**
 * For a reply B to a reply A under the root R, the parent is A and the root is R. The schema
 * checks only that both are UUIDs.
 */
const asReply = { parent_comment_id: uuid, root_comment_id: uuid }

/** The comment that a reply refers to. */
export const PostReplyTarget = Type.Union([
  record({
    is_deleted: Type.Literal(false),
    username: nullable(Username),
    name: nullable(Type.String()),
  }),
  record({ is_deleted: Type.Literal(true), username: Type.Null(), name: Type.Null() }),
])
export type PostReplyTarget = Static<typeof PostReplyTarget>

export const RootCommentResponse = record({ ...written, ...asRoot })
export type RootCommentResponse = Static<typeof RootCommentResponse>

export const DeletedRootCommentResponse = record({ ...deleted, ...asRoot })

export const RootCommentItem = Type.Union([RootCommentResponse, DeletedRootCommentResponse])
export type RootCommentItem = Static<typeof RootCommentItem>

/**
 * A newly created reply comes back without `reply_target`, so it needs one before it can join a
 * list of thread replies.
 */
export const ThreadReplyResponse = record({
  ...written,
  ...asReply,
  reply_target: PostReplyTarget,
})
export type ThreadReplyResponse = Static<typeof ThreadReplyResponse>

/**
 * The reply and its target are deleted independently: a deleted reply may still refer to a written
 * comment, and the reverse.
 */
export const ThreadReplyItem = Type.Union([
  ThreadReplyResponse,
  record({ ...deleted, ...asReply, reply_target: PostReplyTarget }),
])
export type ThreadReplyItem = Static<typeof ThreadReplyItem>

/** A single comment, as the server returns it after it was created. */
export const CommentResponse = Type.Union([
  RootCommentResponse,
  record({ ...written, ...asReply }),
  DeletedRootCommentResponse,
  record({ ...deleted, ...asReply }),
])
export type CommentResponse = Static<typeof CommentResponse>

/** The cursor `after_id` is the id of the last loaded comment. */
export const CommentPageRequest = record({
  after_id: Type.Optional(nullable(uuid)),
  limit: Type.Optional(Type.Integer({ minimum: 1, maximum: 100 })),
})
export type CommentPageRequest = Static<typeof CommentPageRequest>

/**
 * A reply in this page fails the check, because root items require null parent ids.
 */
export const CommentPageResponse = cursorPage(RootCommentItem)
export type CommentPageResponse = Static<typeof CommentPageResponse>

export const ReplyPageResponse = cursorPage(ThreadReplyItem)
export type ReplyPageResponse = Static<typeof ReplyPageResponse>

/**
 * Without a parent, or with null, the comment isn't a reply. The maximum length counts code
 * points, so an emoji such as 🦊 uses one.
 */
export const CommentCreateRequest = record({
  body: Type.String({ minLength: 1, maxLength: postLimits.commentMaxLength }),
  /** The comment to reply to, which may be a reply itself. */
  parent_comment_id: Type.Optional(nullable(uuid)),
})
export type CommentCreateRequest = Static<typeof CommentCreateRequest>

export const CommentLikeResponse = record({
  likes_count: count,
  replies_count: count,
  viewer_has_liked: Type.Boolean(),
})
export type CommentLikeResponse = Static<typeof CommentLikeResponse>

export const validateCommentPageRequest = check(CommentPageRequest)
export const validateCommentPage = check(CommentPageResponse)
export const validateReplyPage = check(ReplyPageResponse)
export const validateCommentCreateRequest = check(CommentCreateRequest)
export const validateComment = check(CommentResponse)
export const validateCommentLike = check(CommentLikeResponse)
