/*
 * Reads streamers, their archives and the media files of recordings. Each fetch function requests
 * without the cache and checks the response before returning it. The hooks and the query options
 * wrap these functions for TanStack Query and read the public endpoints, while the administrator's
 * endpoints are reached by passing an audience to a fetch function.
 */
import { queryOptions, skipToken, useQuery } from '@tanstack/react-query'
import type { PlayerMediaSource } from '@/player/common/player-media'
import { apiClient } from '@/shared/api/http/api-client'
import { encodePathSegment } from '@/shared/api/http/path-segment'
import { withoutCache } from '@/shared/api/http/request-options'
import { streamerKeys } from '@/shared/api/queries/query-keys'
import { requireValid } from '@/shared/contracts/require-valid'
import {
  isRecordingMediaSource,
  type StreamerDetail,
  type StreamerDirectory,
} from '@/shared/contracts/streamers.contract'
import { requireStreamerDetail, requireStreamers } from './streamer-responses'

/** Administrators have their own endpoint for the same records. */
type Audience = 'public' | 'administrator'

/**
 * The audience changes only the path. The responses go through the same checks.
 */
const streamersPath = { public: '/streamers', administrator: '/admin/streamers' }

export async function fetchStreamers(
  signal: AbortSignal,
  audience: Audience = 'public',
): Promise<StreamerDirectory> {
  return requireStreamers(await apiClient.get(streamersPath[audience], withoutCache({ signal })))
}

export function useStreamers() {
  return useQuery({
    queryKey: streamerKeys.directory,
    // The key doesn't name an audience, so only the public directory belongs under it.
    queryFn: ({ signal }) => fetchStreamers(signal),
  })
}

export async function fetchStreamerDetail(
  streamerId: string,
  signal: AbortSignal,
  audience: Audience = 'public',
): Promise<StreamerDetail> {
  const path = `${streamersPath[audience]}/${encodePathSegment(streamerId)}`
  // The requested id is passed on, so that a response for another streamer is rejected.
  return requireStreamerDetail(await apiClient.get(path, withoutCache({ signal })), streamerId)
}

/**
 * Without an id, `skipToken` keeps the query pending and sends nothing. The empty string only
 * completes the key.
 */
export function useStreamerDetail(streamerId: string | undefined) {
  return useQuery({
    queryKey: streamerKeys.detail(streamerId ?? ''),
    queryFn: streamerId ? ({ signal }) => fetchStreamerDetail(streamerId, signal) : skipToken,
  })
}

export async function fetchRecordingSource(
  streamerId: string,
  recordingUrl: string,
  signal: AbortSignal,
): Promise<string> {
  // Encodes the address, so that a `?` or `&` inside it can't end the parameter early.
  const query = new URLSearchParams({ url: recordingUrl })
  const path = `/streamers/${encodePathSegment(streamerId)}/recording-source?${query}`
  const response = await apiClient.get(path, withoutCache({ signal }))
  return requireValid(response, isRecordingMediaSource, 'Invalid recording media source').url
}

/** Never cached, because the file's URL expires. */
export function recordingSourceQuery(streamerId: string, recordingUrl: string) {
  // The infinite stale time prevents automatic refetches, for example on window focus, from
  // replacing the source during playback. The zero `gcTime` drops it once nothing uses it, so
  // opening the recording again requests a new URL.
  return queryOptions({
    queryKey: streamerKeys.recordingSource(streamerId, recordingUrl),
    queryFn: async ({ signal }): Promise<PlayerMediaSource> => {
      const src = await fetchRecordingSource(streamerId, recordingUrl, signal)
      // Only `src` comes from the response. The other fields are fixed.
      return { src, format: 'mp4', quality: 'original', hls: null }
    },
    gcTime: 0,
    staleTime: Number.POSITIVE_INFINITY,
    // A new object makes the player reload, even with the same URL.
    structuralSharing: false,
  })
}
