/*
 * Runs the feed's request functions against a fake API that records calls and gives set answers.
 * The first test compares methods, paths and caching; the second shows that bad input is rejected
 * before a request goes out, and that an answer of the wrong shape or status is rejected after it.
 */
import { expect, test } from 'vitest'
import { sampleLockedPost, samplePost } from '@/shared/contracts/post-samples'
import type { PostVisibility } from '@/shared/contracts/posts.contract'
import { fakeApi } from '../../../tests/support/unit/fake-api'
import { fetchActivityFeed } from './activity/activity-api'
import { createComment, fetchCommentReplies, fetchPostComments } from './comments/comments-api'
import {
  createPost,
  fetchPost,
  likePost,
  removePost,
  unlikePost,
  updatePostVisibility,
} from './posts/posts-api'

const { id } = samplePost()
const api = fakeApi()

test('requests have the expected URLs', async () => {
  // Taking the calls out of the record leaves each comparison with only those made since the last
  // one.
  const requests = () => api.calls.splice(0).map(({ request, body }) => [request, body])
  api.answer({ items: [], next_cursor: null })
  await fetchPostComments(id, null)
  await fetchCommentReplies(id, id, id)
  await fetchActivityFeed(id)
  // Must come before requests(), which empties the record.
  expect(api.calls.map(({ cache }) => cache)).toEqual(['no-store', 'no-store', 'no-store'])
  expect(requests()).toEqual([
    [`GET /posts/${id}/comments`, undefined],
    [`GET /posts/${id}/comments/${id}/replies?after_id=${id}`, undefined],
    [`GET /me/feed?limit=30&after_id=${id}`, undefined],
  ])

  const likes = { likes_count: 1, comments_count: 0, viewer_has_liked: true }
  api.answer(likes)
  expect(await likePost(id)).toEqual(likes)
  expect(requests()).toEqual([[`POST /posts/${id}/like`, undefined]])
})

test('invalid requests and responses are rejected', async () => {
  const attachments = Array.from({ length: 5 }, () => ({ kind: 'anime' as const, anime_id: 1 }))
  await expect(createPost({ body: '.', attachments })).rejects.toThrow('Некорректный пост')
  // The cast lets a value outside the type reach the check at run time.
  await expect(updatePostVisibility(id, 'nobody' as PostVisibility)).rejects.toThrow(
    'Некорректная видимость поста',
  )
  await expect(createComment(id, '', null)).rejects.toThrow('Некорректный комментарий')
  await expect(fetchPostComments(id, 'last')).rejects.toThrow('Некорректный курсор комментариев')
  // None of the four rejected calls got as far as the API.
  expect(api.calls).toEqual([])

  // The same answer is valid for fetching a post, but not for removing one or for like counts.
  api.answer(sampleLockedPost())
  expect(await fetchPost(id)).toEqual(sampleLockedPost())
  await expect(removePost(id)).rejects.toMatchObject({ name: 'ApiProtocolError', status: 200 })
  await expect(unlikePost(id)).rejects.toThrow('Некорректный ответ социального API')
  // Now the reverse case: a 204 has no body, while unlikePost needs counts.
  api.answerNothing()
  await expect(unlikePost(id)).rejects.toMatchObject({ name: 'ApiProtocolError', status: 204 })
})
