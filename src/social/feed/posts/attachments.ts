/*
 * Derives what the interface needs from an attachment, which is either an anime or a collection:
 * link, title, subtitle, key and the request that creates a post. `kind` tells the two apart in
 * each function.
 */
import {
  type AnimeAttachmentResponse,
  type CollectionAttachmentResponse,
  type PostAttachmentRequest,
  type PostCreateRequest,
  type PostVisibility,
  validatePostCreateRequest,
} from '@/shared/contracts/posts.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { animeFormatLabel } from '@/shared/ui/anime/anime-labels'

/** An attachment that is still available. */
export type ShownAttachment = AnimeAttachmentResponse | CollectionAttachmentResponse

/**
 * A collection's id is encoded, so that characters such as a slash can't change the path.
 */
export function attachmentHref(attachment: ShownAttachment): string {
  return attachment.kind === 'anime'
    ? `/anime/${attachment.anime_id}`
    : `/list/${encodeURIComponent(attachment.collection_id)}`
}

/**
 * Only a missing anime title is replaced; an empty one stays empty.
 */
export function attachmentTitle(attachment: ShownAttachment): string {
  return attachment.kind === 'anime' ? (attachment.title ?? 'Без названия') : attachment.name
}

export function attachmentSubtitle(attachment: ShownAttachment): string {
  if (attachment.kind === 'collection') return `${attachment.anime_count} аниме`
  // Missing parts are dropped together with their space: the year 2020 without a format label
  // gives "2020".
  const { year, format } = attachment
  return [year, animeFormatLabel(format)].filter(Boolean).join(' ')
}

/** Identifies an attachment. */
export function attachmentKey(attachment: PostAttachmentRequest): string {
  // The prefix keeps equal ids of different kinds apart: "anime:5" and "collection:5".
  return attachment.kind === 'anime'
    ? `anime:${attachment.anime_id}`
    : `collection:${attachment.collection_id}`
}

/**
 * Leaves out the title, images and other display data and keeps only the kind and the id.
 */
function toAttachmentRequest(attachment: ShownAttachment): PostAttachmentRequest {
  return attachment.kind === 'anime'
    ? { kind: 'anime', anime_id: attachment.anime_id }
    : { kind: 'collection', collection_id: attachment.collection_id }
}

export function buildPostCreateRequest(
  body: string,
  visibility: PostVisibility,
  attachments: readonly ShownAttachment[],
): PostCreateRequest {
  // The request goes through the contract's validator before it is returned, with the message to
  // use if it is invalid.
  const request = { body, visibility, attachments: attachments.map(toAttachmentRequest) }
  return requireValid(request, validatePostCreateRequest, 'Некорректный пост')
}
