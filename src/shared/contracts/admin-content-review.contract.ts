/*
 * Defines the schemas, types and checks for reviewing whether titles may be shown. A list item
 * holds the state of one title, and the full review adds the rationale, the sources and the
 * metadata. A decision names the revision it is based on and one of two outcomes. The list
 * continues after a title id and carries the counts by status beside its items.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { count, dateTime, nullable, oneOf, positiveInteger, record, uuid } from './schemas'
import { catalogCoordinatesConfig } from './tables/catalog'

const { maxCatalogId } = catalogCoordinatesConfig
const text = nullable(Type.String())
/** The title's ZadList id. */
const animeId = Type.Integer({ minimum: 1, maximum: maxCatalogId })
/**
 * One rule for the sources in a review and for those sent with a decision, so what a decision may
 * contain can also be returned.
 */
const source = Type.String({ format: 'uri', minLength: 1, maxLength: 2083 })

/** Titles are visible unless they are restricted. */
export const ContentReviewStatus = oneOf(['pending', 'allowed', 'restricted'])
export type ContentReviewStatus = Static<typeof ContentReviewStatus>

export const ContentReviewMethod = oneOf([
  'metadata_screening',
  'individual_review',
  'administrator',
])
export type ContentReviewMethod = Static<typeof ContentReviewMethod>

/**
 * Leaves out 'pending': a decision can't put a title back among those that wait.
 */
export const ContentReviewDecision = oneOf(['allowed', 'restricted'])
export type ContentReviewDecision = Static<typeof ContentReviewDecision>

/** A title's metadata from the catalogue's source. */
export const ContentReviewMetadata = record({
  description: text,
  tags: Type.Array(Type.String()),
  genres: Type.Array(Type.String()),
  source_updated_at: nullable(dateTime),
})
export type ContentReviewMetadata = Static<typeof ContentReviewMetadata>

/**
 * `revision` is the number that a decision on this title refers to. Method and time of the review
 * may be null.
 */
export const ContentReviewListItem = record({
  anime_id: animeId,
  title: text,
  status: ContentReviewStatus,
  revision: positiveInteger,
  review_method: nullable(ContentReviewMethod),
  reviewed_at: nullable(dateTime),
})
export type ContentReviewListItem = Static<typeof ContentReviewListItem>

/**
 * Spreading the properties keeps the response flat, and a field added to the list item appears
 * here too. The rationale may be null and the sources may be empty, which a decision doesn't
 * allow.
 */
export const ContentReviewResponse = record({
  ...ContentReviewListItem.properties,
  rationale: text,
  sources: Type.Array(source),
  metadata: ContentReviewMetadata,
})
export type ContentReviewResponse = Static<typeof ContentReviewResponse>

/** The number of titles by status. */
export const ContentReviewCounts = record({ pending: count, allowed: count, restricted: count })
export type ContentReviewCounts = Static<typeof ContentReviewCounts>

/**
 * `next_after_id` fits `after_id` in the next query. It is null or at least 1, so it can't lead
 * back to the first page.
 */
export const ContentReviewListResponse = record({
  items: Type.Array(ContentReviewListItem),
  next_after_id: nullable(animeId),
  counts: ContentReviewCounts,
})
export type ContentReviewListResponse = Static<typeof ContentReviewListResponse>

export const ContentReviewListQuery = record({
  /** 0 for the first page. */
  after_id: Type.Integer({ minimum: 0, maximum: maxCatalogId }),
  limit: Type.Integer({ minimum: 1, maximum: 100 }),
  q: Type.String(),
  status: nullable(ContentReviewStatus),
})
export type ContentReviewListQuery = Static<typeof ContentReviewListQuery>

/**
 * A decision needs a reason: 'restricted' with a rationale but an empty `sources` array fails the
 * check.
 */
export const ContentReviewDecisionRequest = record({
  /** The deciding administrator. */
  actor_id: uuid,
  /** The revision that the decision is based on. */
  revision: positiveInteger,
  decision: ContentReviewDecision,
  rationale: Type.String({ minLength: 1 }),
  sources: Type.Array(source, { minItems: 1 }),
})
export type ContentReviewDecisionRequest = Static<typeof ContentReviewDecisionRequest>

export const validateContentReview = check(ContentReviewResponse)
export const validateContentReviewList = check(ContentReviewListResponse)
export const validateContentReviewListQuery = check(ContentReviewListQuery)
export const validateContentReviewDecision = check(ContentReviewDecisionRequest)
