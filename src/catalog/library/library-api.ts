/*
 * Reads and changes library entries over HTTP and offers the reads as query hooks. Replies with a
 * body go through requireValid before a caller gets them, so malformed data ends up as an error
 * and not in the cache. The queries carry the session's scope key and use skipToken while the
 * session or the ID doesn't allow a request. The two writing functions leave the query cache
 * alone, so their caller has to refresh it.
 */
import { queryOptions, skipToken, useQuery } from '@tanstack/react-query'
import { useCallback } from 'react'
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { encodePathSegment } from '@/shared/api/http/path-segment'
import { withoutCache, withoutToast } from '@/shared/api/http/request-options'
import { animeListKeys } from '@/shared/api/queries/query-keys'
import {
  type AnimeListChangeRequest,
  type AnimeListCompatibilityResponse,
  type AnimeListEntryResponse,
  validateAnimeListChange,
  validateAnimeListCompatibility,
  validateAnimeListEntries,
  validateAnimeListEntry,
} from '@/shared/contracts/library.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import {
  type AuthSessionState,
  isSessionKnown,
  sessionScopeKey,
} from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { findAnimeListEntry } from './find-entry'

/**
 * Bypasses the browser's cache, so a refetch after a change can't be answered with an older stored
 * reply. How long data counts as fresh is decided by staleTime in the queries.
 */
export async function fetchMyAnimeList(
  options?: ApiRequestOptions,
): Promise<AnimeListEntryResponse[]> {
  return requireValid(
    await apiClient.get('/animelist', withoutCache(options)),
    validateAnimeListEntries,
    'Некорректный ответ библиотеки',
  )
}

/**
 * Both hooks below build on these options and so share one cache entry per session scope. Anyone
 * but an authenticated viewer gets skipToken.
 */
function myAnimeListQuery(session: AuthSessionState) {
  return queryOptions({
    queryKey: animeListKeys.my(sessionScopeKey(session)),
    queryFn:
      session.status === 'authenticated' ? ({ signal }) => fetchMyAnimeList({ signal }) : skipToken,
    staleTime: 30_000,
  })
}

export function useMyAnimeList(enabled = true) {
  return useQuery({ ...myAnimeListQuery(useAuthSession()), enabled })
}

/**
 * The viewer's entry of a title, or null. All cards share one query. A card only re-renders when its own entry changes,
 * provided that it reads no other field of the result.
 */
export function useAnimeListEntry(animeId: number) {
  // Keeps one function per animeId, so the query can reuse its last selection instead of selecting
  // again on each render. The lookup index belongs to the list array, so the cards that read the
  // same array share it.
  const select = useCallback(
    (list: AnimeListEntryResponse[]) => findAnimeListEntry(list, animeId),
    [animeId],
  )
  return useQuery({ ...myAnimeListQuery(useAuthSession()), select })
}

/**
 * Checks both directions: a malformed change is rejected before anything is sent, and the reply
 * has to be a valid entry of the same title.
 */
export async function upsertAnimeListEntry(
  change: AnimeListChangeRequest,
  options?: ApiRequestOptions,
): Promise<AnimeListEntryResponse> {
  requireValid(change, validateAnimeListChange, 'Некорректное изменение библиотеки')
  const errorText = 'Некорректный результат изменения библиотеки'
  const response = await apiClient.post('/animelist', change, withoutToast(options))
  const entry = requireValid(response, validateAnimeListEntry, errorText)
  // A well-formed entry can still be the wrong one: after a change to title 5, a reply with title
  // 6 is an error.
  if (entry.anilist_id !== change.anilist_id) throw new TypeError(errorText)
  return entry
}

/**
 * Expects a reply without a body; even an empty JSON object makes it reject.
 */
export async function deleteAnimeListEntry(
  animeId: number,
  options?: ApiRequestOptions,
): Promise<void> {
  await apiClient.empty('DELETE', `/animelist/${animeId}`, undefined, withoutToast(options))
}

/**
 * The ID is encoded to remain a single path segment: "a/b" is sent as a%2Fb.
 */
export async function fetchUserAnimeList(
  userId: string,
  options?: ApiRequestOptions,
): Promise<AnimeListEntryResponse[]> {
  return requireValid(
    await apiClient.get(`/animelist/users/${encodePathSegment(userId)}`, withoutCache(options)),
    validateAnimeListEntries,
    'Некорректный ответ библиотеки пользователя',
  )
}

/**
 * A session that passes isSessionKnown is enough here, where the viewer's own list needs an
 * authenticated one. The key holds the scope as well as the user, so the same list is cached
 * separately for each scope.
 */
function userAnimeListQuery(session: AuthSessionState, userId: string | undefined) {
  return queryOptions({
    queryKey: animeListKeys.user(userId, sessionScopeKey(session)),
    queryFn:
      userId && isSessionKnown(session)
        ? ({ signal }) => fetchUserAnimeList(userId, { signal })
        : skipToken,
    staleTime: 30_000,
  })
}

export function useUserAnimeList(userId: string | undefined) {
  return useQuery(userAnimeListQuery(useAuthSession(), userId))
}

export async function fetchAnimeListCompatibility(
  userId: string,
  options?: ApiRequestOptions,
): Promise<AnimeListCompatibilityResponse> {
  return requireValid(
    await apiClient.get(
      `/animelist/compatibility/${encodePathSegment(userId)}`,
      withoutCache(options),
    ),
    validateAnimeListCompatibility,
    'Некорректный ответ совместимости',
  )
}

/**
 * Needs an authenticated viewer as well as a userId. The result stays fresh for 60 seconds, twice
 * as long as the lists.
 */
function animeListCompatibilityQuery(session: AuthSessionState, userId: string | undefined) {
  return queryOptions({
    queryKey: animeListKeys.compatibility(userId, sessionScopeKey(session)),
    queryFn:
      userId && session.status === 'authenticated'
        ? ({ signal }) => fetchAnimeListCompatibility(userId, { signal })
        : skipToken,
    staleTime: 60_000,
  })
}

export function useAnimeListCompatibility(userId: string | undefined, enabled = true) {
  return useQuery({ ...animeListCompatibilityQuery(useAuthSession(), userId), enabled })
}
