/*
 * Builds valid post data for tests, typed against the contracts so that a changed schema type
 * shows up at compile time.
 */
import type { AnyPostResponse, PostAttachmentResponse, PostResponse } from './posts.contract'

const id = '0b0e6f5e-0000-4000-8000-0000000000aa'

export const sampleAuthor = {
  user_id: id,
  username: 'lisa_k',
  name: 'Лиса',
  avatar: null,
  badges: [],
}

/**
 * `satisfies` checks the shape but keeps the narrower type of the object.
 */
export const sampleCollection = {
  kind: 'collection',
  collection_id: id,
  name: 'Дождь в кадре',
  anime_count: 112,
  images: ['/anime-images/1.webp', null],
} satisfies PostAttachmentResponse

/** Valid posts for tests. */
export function samplePost(postId = id): PostResponse {
  // Each call returns a new post, but the `badges` array is shared through `sampleAuthor`, so
  // don't mutate it.
  return {
    id: postId,
    ...sampleAuthor,
    visibility: 'public',
    created_at: '2026-08-14T13:20:00Z',
    updated_at: '2026-08-14T13:20:00Z',
    is_locked: false,
    body: 'Вода там не вода',
    attachments: [],
    likes_count: 3,
    comments_count: 1,
    viewer_has_liked: false,
  }
}

export function sampleLockedPost(postId = id): AnyPostResponse {
  // The overrides must follow the spread, or the open post's values would win. The empty
  // `attachments` are kept, as a locked post requires.
  return {
    ...samplePost(postId),
    visibility: 'followers',
    is_locked: true,
    body: null,
    likes_count: 0,
    comments_count: 0,
    viewer_has_liked: false,
  }
}
