/*
 * Defines posts, their attachments and the feed that pages through them, for requests as well as
 * responses. Requests name an attachment by kind and id, and responses return it with the details
 * to show, or as unavailable. A post comes in an open and a locked form that share their head
 * fields and are told apart by `is_locked`. The size limits come from shared tables.
 */
import { type Static, Type } from 'typebox'
import { AnimeFormat } from './anime.contract'
import { check } from './check'
import { UserBadge, Username } from './profiles.contract'
import {
  count,
  cursorPage,
  dateTime,
  nullable,
  oneOf,
  positiveInteger,
  record,
  uuid,
} from './schemas'
import { customListLimits } from './tables/library'
import { feedPaging, postLimits } from './tables/posts'

const text = nullable(Type.String())

/** Everybody, or those who follow the author. */
export const PostVisibility = oneOf(['public', 'followers'])
export type PostVisibility = Static<typeof PostVisibility>

/**
 * The records take no extra keys, so an `anime` attachment that also has a `collection_id` fits
 * neither variant.
 */
export const PostAttachmentRequest = Type.Union([
  record({ kind: Type.Literal('anime'), anime_id: positiveInteger }),
  record({ kind: Type.Literal('collection'), collection_id: uuid }),
])
export type PostAttachmentRequest = Static<typeof PostAttachmentRequest>

/**
 * The body needs one character, and a space is enough, as the schema doesn't trim. The attachment
 * limit counts entries and not distinct ones, so the same anime may appear twice.
 */
export const PostCreateRequest = record({
  body: Type.String({ minLength: 1, maxLength: postLimits.postMaxLength }),
  visibility: Type.Optional(PostVisibility),
  attachments: Type.Optional(
    Type.Array(PostAttachmentRequest, { maxItems: postLimits.attachmentLimit }),
  ),
})
export type PostCreateRequest = Static<typeof PostCreateRequest>

export const PostVisibilityRequest = record({ visibility: PostVisibility })
export type PostVisibilityRequest = Static<typeof PostVisibilityRequest>

/**
 * The nullable details can't be left out: unknown ones are sent as null.
 */
export const AnimeAttachmentResponse = record({
  kind: Type.Literal('anime'),
  anime_id: positiveInteger,
  title: text,
  image: text,
  year: nullable(Type.Integer()),
  format: nullable(AnimeFormat),
})
export type AnimeAttachmentResponse = Static<typeof AnimeAttachmentResponse>

/** One of the author's custom lists. */
export const CollectionAttachmentResponse = record({
  kind: Type.Literal('collection'),
  collection_id: uuid,
  name: Type.String({ minLength: 1, maxLength: customListLimits.listNameMaxLength }),
  anime_count: count,
  images: Type.Array(text, { maxItems: 4 }),
})
export type CollectionAttachmentResponse = Static<typeof CollectionAttachmentResponse>

/**
 * An unavailable attachment has no field but `kind`, so check `kind` before reading an id or a
 * name.
 */
export const PostAttachmentResponse = Type.Union([
  AnimeAttachmentResponse,
  CollectionAttachmentResponse,
  /** The attachment was deleted or is hidden. */
  record({ kind: Type.Literal('unavailable') }),
])
export type PostAttachmentResponse = Static<typeof PostAttachmentResponse>

/** The author of a post, comment or activity event. */
export const AuthorResponse = record({
  username: nullable(Username),
  name: text,
  avatar: text,
  badges: Type.Array(UserBadge),
})
export type AuthorResponse = Static<typeof AuthorResponse>

/**
 * Spreading `properties` puts the author's fields directly on the post instead of in a nested
 * object. Fields added to `AuthorResponse` therefore become required on both forms of a post.
 */
const head = {
  id: uuid,
  user_id: uuid,
  ...AuthorResponse.properties,
  visibility: PostVisibility,
  created_at: dateTime,
  updated_at: dateTime,
}

/**
 * The literal `false` is what separates this form from the locked one. With a plain boolean here,
 * a test of `is_locked` would no longer prove that `body` is a string.
 */
export const PostResponse = record({
  ...head,
  is_locked: Type.Literal(false),
  body: Type.String(),
  attachments: Type.Array(PostAttachmentResponse, { maxItems: postLimits.attachmentLimit }),
  likes_count: count,
  comments_count: count,
  viewer_has_liked: Type.Boolean(),
})
export type PostResponse = Static<typeof PostResponse>

/** A post for followers only, as other viewers get it: without its content. */
export const LockedPostResponse = record({
  ...head,
  is_locked: Type.Literal(true),
  body: Type.Null(),
  attachments: Type.Array(PostAttachmentResponse, { maxItems: 0 }),
  likes_count: Type.Literal(0),
  comments_count: Type.Literal(0),
  viewer_has_liked: Type.Literal(false),
})
export type LockedPostResponse = Static<typeof LockedPostResponse>

/**
 * Use `is_locked` to tell the forms apart, not `visibility`: a post for followers arrives in the
 * open form for those who may read it.
 */
export const AnyPostResponse = Type.Union([PostResponse, LockedPostResponse])
export type AnyPostResponse = Static<typeof AnyPostResponse>

/** The cursor `after_id` is the id of the last loaded item. */
export const FeedPageRequest = record({
  after_id: Type.Optional(nullable(uuid)),
  limit: Type.Optional(Type.Integer({ minimum: 1, maximum: feedPaging.maxPageSize })),
})
/**
 * A missing `after_id` and a null one are both valid, and so is an empty request.
 */
export type FeedPageRequest = Static<typeof FeedPageRequest>

/**
 * A page may mix open and locked posts, as each item is matched on its own.
 */
export const PostPageResponse = cursorPage(AnyPostResponse)
export type PostPageResponse = Static<typeof PostPageResponse>

/**
 * Carries both counts along with the viewer's like, so a client can refresh all three from one
 * answer.
 */
export const PostLikeResponse = record({
  likes_count: count,
  comments_count: count,
  viewer_has_liked: Type.Boolean(),
})
export type PostLikeResponse = Static<typeof PostLikeResponse>

/**
 * Holds the same records that posts carry as collection attachments, and no more of them than a
 * user may have lists.
 */
export const AttachmentCollectionsResponse = record({
  items: Type.Array(CollectionAttachmentResponse, { maxItems: customListLimits.maxListsPerUser }),
})
export type AttachmentCollectionsResponse = Static<typeof AttachmentCollectionsResponse>

export const validatePostCreateRequest = check(PostCreateRequest)
export const validatePostVisibilityRequest = check(PostVisibilityRequest)
export const validateFeedPageRequest = check(FeedPageRequest)
/**
 * Accepts both forms, so narrow by `is_locked` before using the body.
 */
export const validatePost = check(AnyPostResponse)
export const validatePostPage = check(PostPageResponse)
export const validatePostLike = check(PostLikeResponse)
export const validateAttachmentCollections = check(AttachmentCollectionsResponse)
