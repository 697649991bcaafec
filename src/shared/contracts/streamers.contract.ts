/*
 * Defines a streamer as readers receive it: a summary for the directory, and a detail that adds
 * the watched titles with their recordings. The summary's fields are spread into the detail, so a
 * change to the summary reaches both. Each recording names its provider, and the provider decides
 * which URL pattern applies. The link, photo, status and rating schemas are also the building
 * blocks of the administrators' drafts.
 */
import { type Static, Type } from 'typebox'
import { AnimeResponse } from './anime.contract'
import { check } from './check'
import { nullable, oneOf, positiveInteger, record, secureUrl, uuid, visibleText } from './schemas'
import { ratingRange, recordingUrlPatterns } from './tables/streamers'

export const StreamerLinkKind = oneOf(['telegram', 'boosty', 'twitch', 'youtube', 'archive'])
export type StreamerLinkKind = Static<typeof StreamerLinkKind>

/**
 * The kind and the URL are checked separately, so a link's kind does not restrict its host.
 */
export const StreamerLink = record({ kind: StreamerLinkKind, url: secureUrl })
export type StreamerLink = Static<typeof StreamerLink>

/** Any HTTPS image, or one of the site's own. */
export const StreamerPhoto = Type.String({
  pattern: '^(https://\\S+|/streamer-photos/[a-z0-9-]+\\.(jpg|png|webp))$',
})

export const StreamerSummary = record({
  id: uuid,
  name: visibleText,
  photo_url: StreamerPhoto,
  revision: positiveInteger,
  links: Type.Array(StreamerLink),
})
export type StreamerSummary = Static<typeof StreamerSummary>

export const StreamerDirectory = record({ items: Type.Array(StreamerSummary) })
export type StreamerDirectory = Static<typeof StreamerDirectory>

export const StreamerArchiveStatus = oneOf(['watching', 'completed', 'dropped'])
export type StreamerArchiveStatus = Static<typeof StreamerArchiveStatus>

/**
 * Both limits are included, and fractions such as 7.25 are valid.
 */
export const StreamerRating = Type.Number({
  minimum: ratingRange.ratingMin,
  maximum: ratingRange.ratingMax,
})

/**
 * Ties a provider to its own URL pattern, so a valid URL under the wrong provider fails. The
 * `const` type parameter keeps the literal name, which lets the union below be narrowed by
 * `provider`. The anchors are added directly around the pattern, so any alternatives in a table
 * entry need a group of their own.
 */
const recordedOn = <const Provider extends keyof typeof recordingUrlPatterns>(provider: Provider) =>
  record({
    provider: Type.Literal(provider),
    url: Type.String({ pattern: `^${recordingUrlPatterns[provider]}$` }),
  })

/** The service and canonical URL of a recording. */
export const RecordingSource = Type.Union([
  recordedOn('youtube'),
  recordedOn('telegram'),
  recordedOn('boosty'),
  recordedOn('yandex_disk'),
])
/**
 * A provider needs both an entry in `recordingUrlPatterns` and a line in this union. An entry in
 * the table alone does not make it valid here.
 */
export type RecordingSource = Static<typeof RecordingSource>

export const StreamerRecording = record({ source: RecordingSource, label: nullable(visibleText) })
export type StreamerRecording = Static<typeof StreamerRecording>

/** A title that the streamer has watched. */
export const StreamerArchive = record({
  anime: AnimeResponse,
  status: nullable(StreamerArchiveStatus),
  rating: nullable(StreamerRating),
  recordings: Type.Array(StreamerRecording),
})
export type StreamerArchive = Static<typeof StreamerArchive>

/**
 * Records are closed, so a detail does not pass as a `StreamerSummary`: its `archives` would be an
 * additional property.
 */
export const StreamerDetail = record({
  ...StreamerSummary.properties,
  archives: Type.Array(StreamerArchive),
})
export type StreamerDetail = Static<typeof StreamerDetail>

/** The video file of a recording that the site's own player can play. */
export const RecordingMediaSource = record({ url: secureUrl })
export type RecordingMediaSource = Static<typeof RecordingMediaSource>

export const isStreamerDirectory = check(StreamerDirectory)
export const isStreamerDetail = check(StreamerDetail)
export const isRecordingMediaSource = check(RecordingMediaSource)
