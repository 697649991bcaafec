/*
 * Sends an administrator's changes of streamer records to the server. Each exported function
 * checks its input before the request, so an invalid change rejects the promise and nothing is
 * sent. An update and a deletion carry the revision of the record that was edited, while a
 * creation has none and resolves to the checked summary from the response.
 */
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { encodePathSegment } from '@/shared/api/http/path-segment'
import { requireValid } from '@/shared/contracts/require-valid'
import {
  isStreamerDraft,
  isStreamerRevision,
  isStreamerSummary,
  isStreamerUpdateRequest,
  type StreamerDraft,
  type StreamerUpdateRequest,
} from '@/shared/contracts/streamer-drafts.contract'
import type { StreamerSummary } from '@/shared/contracts/streamers.contract'

const streamerPath = (streamerId: string) => `/admin/streamers/${encodePathSegment(streamerId)}`

export async function createStreamer(
  draft: StreamerDraft,
  options?: ApiRequestOptions,
): Promise<StreamerSummary> {
  const body = requireValid(draft, isStreamerDraft, 'Invalid streamer draft')
  const response = await apiClient.post('/admin/streamers', body, options)
  return requireValid(response, isStreamerSummary, 'Invalid created streamer')
}

/** Replaces the whole record, including the archive. */
export async function updateStreamer(
  streamerId: string,
  update: StreamerUpdateRequest,
  options?: ApiRequestOptions,
): Promise<void> {
  const body = requireValid(update, isStreamerUpdateRequest, 'Invalid streamer update')
  await apiClient.empty('PUT', streamerPath(streamerId), body, options)
}

export async function deleteStreamer(
  { id, revision }: Pick<StreamerSummary, 'id' | 'revision'>,
  options?: ApiRequestOptions,
): Promise<void> {
  // Only the revision is checked, because it is put into the query string as it is: 1.5 is
  // rejected here. The id is encoded by `streamerPath`.
  requireValid({ revision }, isStreamerRevision, 'Invalid streamer deletion')
  await apiClient.empty('DELETE', `${streamerPath(id)}?revision=${revision}`, undefined, options)
}
