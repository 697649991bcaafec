/*
 * Turns the written posts and their comment threads into the records the site works with, dated
 * relative to a given `now`. Posts and comments are built from the same `seededPosts` and share
 * `postId`, so a comment's `post_id` matches its post. Threads are flattened by `threadOf` first,
 * because the spacing of their dates depends on how many comments the post has in total.
 */
import type { Comment } from '../../social/comments'
import type { Post } from '../../social/posts'
import { personId } from '../people'
import type { SeededComment } from './comments'
import { type SeededPost, seededPosts } from './posts'

const minute = 60_000

const seededId = (kind: string, number: number) =>
  `5eed${kind}-0000-4000-8000-${String(number).padStart(12, '0')}`

/** Numbered from the oldest post, so that ids stay the same when newer posts are added. */
const numberOf = (post: SeededPost) => seededPosts.length - seededPosts.indexOf(post)
const postId = (post: SeededPost) => seededId('0057', numberOf(post))

/** `listId` returns a list's id by its owner and name. */
export function seedPosts(now: number, listId: (owner: string, name: string) => string): Post[] {
  return seededPosts.map((post) => {
    const author = personId(post.by)
    const created = new Date(now - post.ago * minute).toISOString()
    const anime = (post.anime ?? []).map((anime_id) => ({ kind: 'anime' as const, anime_id }))
    const lists = (post.lists ?? []).map((name) => ({
      kind: 'collection' as const,
      collection_id: listId(author, name),
    }))
    return {
      id: postId(post),
      user_id: author,
      visibility: post.forFollowers ? 'followers' : 'public',
      created_at: created,
      updated_at: created,
      body: post.text,
      attachments: [...anime, ...lists],
      likes: new Set(),
      extraLikes: post.likes ?? 0,
    }
  })
}

/** Oldest first. Comments are spread over the day after the post. */
export function seedComments(now: number): Comment[] {
  return seededPosts.flatMap((post) => {
    const thread = (post.comments ?? []).flatMap((comment, place) =>
      threadOf(post, comment, (place + 1) * 100),
    )
    const since = now - post.ago * minute
    // The extra one in the divisor keeps the last comment before the end of the span: three
    // comments on a post an hour old come after 15, 30 and 45 minutes.
    const interval = (Math.min(post.ago, 24 * 60) * minute) / (thread.length + 1)
    return thread.map((comment, order) => ({
      ...comment,
      created_at: new Date(since + (order + 1) * interval).toISOString(),
    }))
  })
}

function threadOf(
  post: SeededPost,
  comment: SeededComment,
  number: number,
): Omit<Comment, 'created_at'>[] {
  // A post owns 10 000 numbers and each of its threads 100. In post 3 the second comment is 30 200
  // and its first reply 30 201, so 99 threads of 99 replies fit without a clash.
  const idOf = (place: number) => seededId('0c0e', numberOf(post) * 10_000 + number + place)
  const root = idOf(0)
  const { replies = [] } = comment
  return [comment, ...replies].map(({ by, text, likes = 0, ...rest }, place) => {
    // `to` counts replies from zero, while place 0 here is the top-level comment, hence the shift:
    // `to: 0` points to place 1.
    const parent = 'to' in rest && rest.to !== undefined ? idOf(rest.to + 1) : root
    return {
      id: idOf(place),
      post_id: postId(post),
      user_id: personId(by),
      body: text,
      parent_comment_id: place === 0 ? null : parent,
      root_comment_id: place === 0 ? null : root,
      likes: new Set(),
      extraLikes: likes,
    }
  })
}
