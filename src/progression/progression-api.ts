/*
 * Fetches a profile's progression and the viewer's own experience history, and wraps them for
 * React Query. Responses pass a contract check before they reach the cache, so components can rely
 * on their shape. The profile query is keyed by username and session, while the history is read
 * page by page with a cursor.
 */
import { queryOptions, skipToken, useInfiniteQuery } from '@tanstack/react-query'
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { encodePathSegment } from '@/shared/api/http/path-segment'
import { withoutCache, withoutToast } from '@/shared/api/http/request-options'
import { progressionKeys } from '@/shared/api/queries/query-keys'
import {
  type ExperienceHistoryPageResponse,
  isExperienceHistoryPage,
  isProfileProgression,
  type ProfileProgressionResponse,
} from '@/shared/contracts/profile-progression.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { type AuthSessionState, sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'

/** Null when there is nothing to show. */
export async function fetchProfileProgression(
  username: string,
  options?: ApiRequestOptions,
): Promise<ProfileProgressionResponse | null> {
  const path = `/users/${encodePathSegment(username)}/progression`
  const response = await apiClient.get(path, withoutToast(options))
  // Null is a legitimate answer and has to return before the check for a full progression.
  if (response === null) return null
  return requireValid(response, isProfileProgression, 'Invalid profile progression response')
}

/**
 * The session is part of the key, so a result cached for one viewer is not shown to another.
 */
export function profileProgressionQuery(session: AuthSessionState, username: string) {
  return queryOptions({
    queryKey: progressionKeys.profile(username, sessionScopeKey(session)),
    queryFn: ({ signal }) => fetchProfileProgression(username, { signal }),
  })
}

/** The viewer's own rewards, the latest first. */
export async function fetchExperienceHistory(
  cursor: string | null,
  signal?: AbortSignal,
): Promise<ExperienceHistoryPageResponse> {
  // The first page has no cursor and sends no query; a cursor of 42 gives "?after_id=42".
  const query = cursor === null ? '' : `?${new URLSearchParams({ after_id: cursor })}`
  const response = await apiClient.get(`/me/progression/history${query}`, withoutCache({ signal }))
  return requireValid(response, isExperienceHistoryPage, 'Invalid experience history response')
}

/** Never cached, because it grows with every episode. */
export function useExperienceHistory(userId: string) {
  // The endpoint answers for whoever is signed in, not for a given id. The request is therefore
  // skipped unless the ids match, or one user's history would be stored under another's key.
  const { user } = useAuthSession()
  return useInfiniteQuery({
    queryKey: progressionKeys.history(userId),
    initialPageParam: null as string | null,
    queryFn:
      user?.id === userId
        ? ({ pageParam, signal }) => fetchExperienceHistory(pageParam, signal)
        : skipToken,
    // A null cursor tells the library that there are no more pages.
    getNextPageParam: (last) => last.next_cursor,
    staleTime: 0,
    gcTime: 0,
  })
}
