/*
 * Reads, saves and removes the signed-in user's playback positions over HTTP. Outgoing bodies are
 * validated before the request and responses before they reach the caller, so malformed data
 * rejects the promise in either direction. The revision in a response is what a later save or
 * removal has to send back.
 */
import { queryOptions } from '@tanstack/react-query'
import { apiClient } from '@/shared/api/http/api-client'
import { withoutCache, withoutToast } from '@/shared/api/http/request-options'
import { watchStatsKeys } from '@/shared/api/queries/query-keys'
import {
  type PlaybackHistoryItem,
  type PlaybackHistoryRemoval,
  type PlaybackPositionResponse,
  type PlaybackPositionSaveRequest,
  validatePlaybackHistory,
  validatePlaybackHistoryRemoval,
  validatePlaybackPosition,
  validatePlaybackPositionSave,
  validatePlaybackPositions,
} from '@/shared/contracts/playback-positions.contract'
import type { PlayerProvider } from '@/shared/contracts/player-catalog.contract'
import { requireValid } from '@/shared/contracts/require-valid'

/** The titles to continue watching, each once. */
export async function fetchPlaybackHistory(signal?: AbortSignal): Promise<PlaybackHistoryItem[]> {
  // Shared by both checks, so a malformed list and a repeated title fail with the same message.
  const problem = 'Invalid playback history response'
  const response = await apiClient.get('/me/playback-positions/history', withoutCache({ signal }))
  const history = requireValid(response, validatePlaybackHistory, problem)
  // The items' own validation is followed by a check across them: titles 1, 2, 1 give a set of two
  // for three items and are refused.
  const titles = new Set(history.map(({ anime }) => anime.id))
  if (titles.size < history.length) throw new TypeError(problem)
  return history
}

/**
 * The key contains the user's id, so accounts don't share a cached history. The data is stale at
 * once and is dropped when its last observer goes, so reopening the list loads it again.
 */
export function playbackHistoryQuery(userId: string) {
  return queryOptions({
    queryKey: watchStatsKeys.history(userId),
    queryFn: ({ signal }) => fetchPlaybackHistory(signal),
    staleTime: 0,
    gcTime: 0,
  })
}

export async function removePlaybackHistoryEntry(
  animeId: number,
  removal: PlaybackHistoryRemoval,
  signal?: AbortSignal,
): Promise<void> {
  // Throws before anything is sent when the user id or revision is malformed.
  requireValid(removal, validatePlaybackHistoryRemoval, 'Invalid playback history removal')
  const path = `/me/playback-positions/history/${animeId}`
  await apiClient.empty('DELETE', path, removal, withoutCache({ signal }))
}

/** The latest first. */
export async function fetchPlaybackPositions(animeId: number): Promise<PlaybackPositionResponse[]> {
  return requireValid(
    await apiClient.get(`/me/playback-positions/${animeId}`, withoutCache({})),
    validatePlaybackPositions,
    'Invalid playback positions response',
  )
}

/** Uses `keepalive` and can't be aborted, because the last save often starts while the page closes. */
export async function savePlaybackPosition(
  animeId: number,
  provider: PlayerProvider,
  request: PlaybackPositionSaveRequest,
): Promise<PlaybackPositionResponse> {
  // A position outside the accepted range rejects here, without a request.
  requireValid(request, validatePlaybackPositionSave, 'Invalid playback position request')
  const path = `/me/playback-positions/${animeId}/${provider}`
  // Failures show no toast because the caller decides whether and how to report them.
  return requireValid(
    await apiClient.put(path, request, withoutToast({ keepalive: true })),
    validatePlaybackPosition,
    'Invalid playback position response',
  )
}
