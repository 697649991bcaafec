/*
 * These tests cover the validators for posts, comments, replies and activity events. Shared
 * samples are spread into variants, so that each accepted shape has close neighbours that must be
 * rejected. Much of the table is about fields that depend on each other, such as a deleted comment
 * losing its text or an action deciding which ids are null. One callback runs the rows of label,
 * validator, accepted and rejected values.
 */
import { expect, test } from 'vitest'
import { validateActivityEvent, validateActivityPage } from './activity.contract'
import type { Check } from './check'
import {
  validateComment,
  validateCommentCreateRequest,
  validateCommentPage,
  validateReplyPage,
} from './comments.contract'
import { sampleAuthor, sampleCollection, sampleLockedPost, samplePost } from './post-samples'
import {
  validateAttachmentCollections,
  validatePost,
  validatePostCreateRequest,
  validatePostPage,
} from './posts.contract'

const post = samplePost()
const locked = sampleLockedPost()
const { id } = post
/**
 * Wraps the arguments as the last page of a list. Without arguments it makes an empty page, which
 * is valid too.
 */
const page = (...items: object[]) => ({ items, next_cursor: null })
/**
 * The short form used in requests. It lacks the details of a response, so a row below adds them as
 * nulls to get a well-formed anime attachment where a collection is required.
 */
const anime = { kind: 'anime', anime_id: 7 }
const collection = { kind: 'collection', collection_id: id }

/**
 * A root comment: both thread ids are null. They go together, and setting `root_comment_id` alone
 * is rejected.
 */
const comment = {
  id,
  post_id: id,
  ...sampleAuthor,
  replies_count: 3,
  created_at: post.created_at,
  is_deleted: false,
  body: 'Согласен',
  likes_count: 2,
  viewer_has_liked: true,
  parent_comment_id: null,
  root_comment_id: null,
}
/**
 * A deleted comment must not have `badges` at all, and even an empty array is rejected, so the key
 * is removed here and not emptied.
 */
const { badges: _, ...withoutBadges } = comment
/**
 * The author's name and the text become null and the likes 0, but `user_id`, `replies_count` and
 * the thread ids stay.
 */
const deleted = {
  ...withoutBadges,
  is_deleted: true,
  username: null,
  name: null,
  avatar: null,
  body: null,
  likes_count: 0,
  viewer_has_liked: false,
}
/**
 * Parent and root may be the same comment, as in a direct reply to a root.
 */
const inThread = { parent_comment_id: id, root_comment_id: id }
/**
 * The target of a reply when that comment is deleted, so its names are null. Adding a name while
 * `is_deleted` is true is rejected, and with `is_deleted` false the same name passes.
 */
const target = { is_deleted: true, username: null, name: null }

/**
 * The base event, with the unused fields present as null. Other actions override the fields they
 * need: `reacted` sets `reaction` and keeps `new_status`, while `removed` needs `new_status` to be
 * null.
 */
const added = {
  id,
  ...sampleAuthor,
  created_at: post.created_at,
  anilist_id: 7,
  list_id: null,
  list_name: null,
  old_list_name: null,
  title: null,
  image: null,
  old_status: null,
  new_status: 'watching',
  reaction: null,
  action: 'added',
}
/**
 * An event about a list and not a title, so `anilist_id` is null. The name has 100 symbols of two
 * UTF-16 units each and passes, while 101 single-unit letters fail, so the limit counts symbols.
 */
const listCreated = {
  ...added,
  anilist_id: null,
  new_status: null,
  list_id: id,
  list_name: '🌧'.repeat(100),
  action: 'custom_list_created',
}
/**
 * Lacks one key that is null in the valid event, to show that null can't be replaced by a missing
 * key. The name `__` is needed because `_` is already declared in this scope.
 */
const { old_list_name: __, ...incomplete } = added

// Limits are tested on both sides: 4096 and 4097 characters in a post, 4 and 5 attachments, 50 and
// 51 collections, 500 and 501 characters in a comment. The same comment is judged differently by
// each validator. A page of root comments refuses thread ids, a page of replies requires them with
// a `reply_target`, and a created comment may be either kind but never has a `reply_target`.
test.each<[string, Check<unknown>, unknown[], unknown[]]>([
  [
    'a new post',
    validatePostCreateRequest,
    [
      { body: '🌧'.repeat(4096) },
      { body: '.', visibility: 'followers', attachments: [anime, collection, anime, collection] },
    ],
    [
      { body: '' },
      { body: '.'.repeat(4097) },
      { body: '.', attachments: Array(5).fill(anime) },
      { body: '.', attachments: [{ ...anime, anime_id: 0 }] },
      { body: '.', attachments: [{ ...anime, collection_id: id }] },
      { body: '.', attachments: [{ ...collection, collection_id: 'x' }] },
    ],
  ],
  [
    'a post',
    validatePost,
    [post, locked, { ...post, username: null, attachments: [{ kind: 'unavailable' }] }],
    [
      { ...post, body: null },
      { ...post, username: 'a-b-c' },
      { ...post, username: 'ab' },
      { ...post, attachments: [{ kind: 'unavailable', name: 'x' }] },
      { ...post, attachments: [{ ...sampleCollection, images: Array(5).fill(null) }] },
      { ...locked, body: 'x' },
      { ...locked, likes_count: 1 },
      { ...locked, attachments: [{ kind: 'unavailable' }] },
    ],
  ],
  ['a page of posts', validatePostPage, [page(), page(post, locked)], [page(post, deleted)]],
  [
    'collections for attachments',
    validateAttachmentCollections,
    [{ items: Array(50).fill(sampleCollection) }],
    [
      { items: Array(51).fill(sampleCollection) },
      { items: [{ ...anime, title: null, image: null, year: null, format: null }] },
    ],
  ],
  [
    'root comments',
    validateCommentPage,
    [page(comment, deleted)],
    [
      page({ ...comment, root_comment_id: id }),
      page({ ...comment, ...inThread }),
      page({ ...deleted, badges: [] }),
      page({ ...deleted, likes_count: 1 }),
      page({ ...deleted, name: 'Лиса' }),
    ],
  ],
  [
    'replies',
    validateReplyPage,
    [
      page(
        { ...comment, ...inThread, reply_target: target },
        { ...deleted, ...inThread, reply_target: { ...target, is_deleted: false, name: 'Лиса' } },
      ),
    ],
    [
      page(comment),
      page({ ...comment, ...inThread }),
      page({ ...comment, ...inThread, reply_target: { ...target, name: 'Лиса' } }),
    ],
  ],
  [
    'a created comment',
    validateComment,
    [comment, { ...comment, ...inThread }, deleted, { ...deleted, ...inThread }],
    [{ ...comment, ...inThread, reply_target: target }],
  ],
  [
    'a new comment',
    validateCommentCreateRequest,
    [{ body: '🌧'.repeat(500) }, { body: '.', parent_comment_id: null }],
    [{ body: '' }, { body: '.'.repeat(501) }],
  ],
  [
    'an activity event',
    validateActivityEvent,
    [
      added,
      { ...added, old_status: 'planned', action: 'status_changed' },
      { ...added, reaction: 'like', action: 'reacted' },
      { ...added, new_status: null, action: 'removed' },
      listCreated,
      { ...listCreated, old_list_name: 'Осень', action: 'custom_list_renamed' },
      { ...listCreated, anilist_id: 7, title: 'Кит', action: 'custom_list_item_added' },
      { ...listCreated, anilist_id: 7, action: 'custom_list_item_removed' },
    ],
    [
      incomplete,
      { ...added, extra: null },
      { ...added, anilist_id: 0 },
      { ...added, old_status: 'planned' },
      { ...added, new_status: null, reaction: 'like', action: 'reacted' },
      { ...added, action: 'removed' },
      { ...added, username: 'lisa_k\n' },
      { ...listCreated, list_name: 'я'.repeat(101) },
      { ...listCreated, title: 'Кит' },
      { ...listCreated, action: 'custom_list_item_added' },
      { ...added, action: 'watched' },
    ],
  ],
  [
    'a page of activity events',
    validateActivityPage,
    [{ items: [added], next_cursor: id.toUpperCase() }, page()],
    [{ items: [] }, { items: [added], next_cursor: 'x' }, page(added, incomplete)],
  ],
])('%s', (_name, validate, valid, invalid) => {
  // The loop stops at the first wrong answer, and the JSON in the message tells which value it
  // was.
  for (const value of valid) expect(validate(value), JSON.stringify(value)).toBe(true)
  // `toBe(false)` demands a real boolean, so a validator that returned undefined would fail here.
  for (const value of invalid) expect(validate(value), JSON.stringify(value)).toBe(false)
})
