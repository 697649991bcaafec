/*
 * Holds the comments of all posts in one array and builds the responses for them. Each post has
 * root comments, and each root has one flat thread with the replies of every depth. Deleting sets
 * the body to null and leaves the record, so parents, threads and reply counts still work. Counts
 * and author details are worked out on each read rather than stored.
 */
import type {
  CommentCreateRequest,
  CommentLikeResponse,
  CommentResponse,
  PostReplyTarget,
  RootCommentItem,
  ThreadReplyItem,
} from '@/shared/contracts/comments.contract'
import { trimText } from '@/shared/contracts/tables/text'
import { ApiError } from '../api'
import type { Account } from '../people/accounts'
import { authorOf } from '../people/authors'
import { seedComments } from '../seed/feed/feed'
import { stateSlice, type World } from '../state-and-clock'

export interface Comment {
  id: string
  post_id: string
  user_id: string
  created_at: string
  /** Null once it is deleted. */
  body: string | null
  /**
   * Both ids are null for a root comment and both are set for a reply. The parent is the comment
   * being answered, the root is the top of the thread.
   */
  parent_comment_id: string | null
  root_comment_id: string | null
  /** User ids. */
  likes: Set<string>
  /** Likes by users without an account here. */
  extraLikes: number
}

type Viewer = Account | undefined

class Comments {
  /** Oldest first. */
  private readonly all: Comment[]
  private readonly world: World

  constructor(world: World) {
    this.world = world
    this.all = seedComments(world.now())
  }

  count(postId: string): number {
    // Deleted comments don't count here, unlike in the reply counts of countLikes.
    return this.all.filter(({ post_id, body }) => post_id === postId && body !== null).length
  }

  /** Newest first, so that authors see their own comment at once. */
  rootsOf(postId: string): Comment[] {
    // The filter makes a new array, so reversing it leaves the stored order alone.
    return this.all
      .filter((comment) => comment.post_id === postId && comment.root_comment_id === null)
      .reverse()
  }

  /** Replies in chronological order. */
  thread(root: Comment): Comment[] {
    return this.all.filter(({ root_comment_id }) => root_comment_id === root.id)
  }

  /**
   * Finds deleted comments too; callers that can't accept those check the body themselves.
   */
  require(postId: string, id: string | null | undefined): Comment {
    const comment = this.all.find((comment) => comment.id === id && comment.post_id === postId)
    if (!comment) throw new ApiError(404, 'COMMENT_NOT_FOUND')
    return comment
  }

  create(postId: string, author: Account, request: CommentCreateRequest): Comment {
    const body = trimText(request.body)
    if (body === '') throw new ApiError(422, 'TEXT_EMPTY')
    // Looking the parent up within this post keeps a reply from joining a thread of another post.
    const parent = request.parent_comment_id
      ? this.require(postId, request.parent_comment_id)
      : null
    // True only for a deleted parent: without a parent the left side is undefined, not null.
    if (parent?.body === null) throw new ApiError(409, 'COMMENT_REPLY_DELETED')
    // The root is taken over from the parent, or is the parent itself if that is a root. If B
    // answers root A, B has parent A and root A; if C then answers B, C has parent B and still
    // root A.
    const comment: Comment = {
      id: crypto.randomUUID(),
      post_id: postId,
      user_id: author.profile.id,
      created_at: this.world.date().toISOString(),
      body,
      parent_comment_id: parent?.id ?? null,
      root_comment_id: parent && (parent.root_comment_id ?? parent.id),
      likes: new Set(),
      extraLikes: 0,
    }
    // The order of the array is the chronological order that threads rely on, so new comments go
    // to the end.
    this.all.push(comment)
    return comment
  }

  readRoot(comment: Comment, viewer: Viewer): RootCommentItem {
    return { ...this.readText(comment, viewer), parent_comment_id: null, root_comment_id: null }
  }

  readReply(comment: Comment, viewer: Viewer): ThreadReplyItem {
    return {
      ...this.readText(comment, viewer),
      ...answerOf(comment),
      reply_target: this.replyTarget(comment),
    }
  }

  read(comment: Comment, viewer: Viewer): CommentResponse {
    if (comment.root_comment_id === null) return this.readRoot(comment, viewer)
    return { ...this.readText(comment, viewer), ...answerOf(comment) }
  }

  countLikes(comment: Comment, viewer: Viewer): CommentLikeResponse {
    const { id, likes, extraLikes } = comment
    // A root counts its whole thread, a reply only its direct answers. With B answering root A and
    // C answering B, A has 2 replies, B has 1 and C has 0. Deleted replies are included.
    const replies = this.all.filter(
      ({ parent_comment_id, root_comment_id }) =>
        (comment.root_comment_id === null ? root_comment_id : parent_comment_id) === id,
    )
    return {
      likes_count: extraLikes + likes.size,
      replies_count: replies.length,
      viewer_has_liked: viewer !== undefined && likes.has(viewer.profile.id),
    }
  }

  private readText(comment: Comment, viewer: Viewer) {
    const { id, post_id, user_id, created_at, body } = comment
    const ids = { id, post_id, user_id, created_at }
    const counts = this.countLikes(comment, viewer)
    if (body !== null) {
      return {
        ...ids,
        is_deleted: false as const,
        ...authorOf(this.world, user_id),
        body,
        ...counts,
      }
    }
    // A deleted comment hides its author's names, avatar and likes, but keeps its reply count, as
    // its thread remains readable.
    return {
      ...ids,
      replies_count: counts.replies_count,
      is_deleted: true as const,
      username: null,
      name: null,
      avatar: null,
      body,
      likes_count: 0 as const,
      viewer_has_liked: false as const,
    }
  }

  /**
   * Looks up the answered comment on each read, so its author's name disappears from the replies
   * once it is deleted.
   */
  private replyTarget({ post_id, parent_comment_id }: Comment): PostReplyTarget {
    const { body, user_id } = this.require(post_id, parent_comment_id)
    if (body === null) return { is_deleted: true, username: null, name: null }
    const { username, name } = authorOf(this.world, user_id)
    return { is_deleted: false, username, name }
  }
}

/**
 * Narrows both ids to strings for the reply responses. Callers must not pass a root comment.
 */
function answerOf({ parent_comment_id, root_comment_id }: Comment) {
  if (parent_comment_id === null || root_comment_id === null) {
    throw new Error('A root comment answers nothing')
  }
  return { parent_comment_id, root_comment_id }
}

export const comments = stateSlice((world) => new Comments(world))
