/*
 * Describes what an administrator submits to create or change a streamer. A draft holds archives,
 * which hold recordings, and an update is the same draft plus the revision it was based on. Drafts
 * refer to a title by its id and to a recording by a plain URL, while the stored records hold the
 * full title and a source with its provider.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { nullable, positiveInteger, record, visibleText } from './schemas'
import {
  StreamerArchiveStatus,
  StreamerLink,
  StreamerPhoto,
  StreamerRating,
  StreamerSummary,
} from './streamers.contract'
import { catalogCoordinatesConfig } from './tables/catalog'
import { acceptedRecordingUrlPatterns } from './tables/streamers'

/**
 * The group is needed because the patterns are joined with `|`: without it, `^` would bind to the
 * first pattern and `$` to the last. A URL has to match one of them from start to end.
 */
export const StreamerRecordingDraft = record({
  url: Type.String({ pattern: `^(${acceptedRecordingUrlPatterns.join('|')})$` }),
  label: nullable(visibleText),
})
export type StreamerRecordingDraft = Static<typeof StreamerRecordingDraft>

/**
 * `status` and `rating` may be null but not absent. `recordings` may be empty.
 */
export const StreamerArchiveDraft = record({
  anime_id: Type.Integer({ minimum: 1, maximum: catalogCoordinatesConfig.maxCatalogId }),
  status: nullable(StreamerArchiveStatus),
  rating: nullable(StreamerRating),
  recordings: Type.Array(StreamerRecordingDraft),
})
export type StreamerArchiveDraft = Static<typeof StreamerArchiveDraft>

export const StreamerDraft = record({
  name: visibleText,
  photo_url: StreamerPhoto,
  archives: Type.Array(StreamerArchiveDraft),
  links: Type.Array(StreamerLink),
})
export type StreamerDraft = Static<typeof StreamerDraft>

/** The revision that was edited, for optimistic locking. */
export const StreamerRevision = record({ revision: positiveInteger })
export type StreamerRevision = Static<typeof StreamerRevision>

/**
 * Spreads the `properties` of both records, because nesting or intersecting closed records would
 * not give one flat object. The result is closed again, so a draft without a revision is not an
 * update, and an update is not a draft.
 */
export const StreamerUpdateRequest = record({
  ...StreamerDraft.properties,
  ...StreamerRevision.properties,
})
export type StreamerUpdateRequest = Static<typeof StreamerUpdateRequest>

export const isStreamerDraft = check(StreamerDraft)
export const isStreamerUpdateRequest = check(StreamerUpdateRequest)
export const isStreamerRevision = check(StreamerRevision)
export const isStreamerSummary = check(StreamerSummary)
export const isStreamerArchiveStatus = check(StreamerArchiveStatus)
