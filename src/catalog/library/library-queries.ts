/*
 * Connects the library's fetch functions to the query cache and the current session. Each query
 * combines a key that contains the session's scope with a function that is skipToken until the
 * request is allowed. The hooks read the session and pass it in, so a new scope leads to another
 * cache entry.
 */
import { queryOptions, skipToken, useQuery } from '@tanstack/react-query'
import { useCallback } from 'react'
import { animeListKeys } from '@/shared/api/query-keys'
import type { AnimeListEntryResponse } from '@/shared/contracts/library.contract'
import { type AuthSessionState, knowsViewer, sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { findAnimeListEntry } from './find-entry'
import { fetchAnimeListCompatibility, fetchMyAnimeList, fetchUserAnimeList } from './library-api'

/**
 * The full list and the single entries are both taken from this query, so a page with many cards
 * needs one request and not one per card.
 */
function myAnimeListQuery(session: AuthSessionState) {
  return queryOptions({
    queryKey: animeListKeys.my(sessionScopeKey(session)),
    queryFn:
      session.status === 'authenticated' ? ({ signal }) => fetchMyAnimeList({ signal }) : skipToken,
    staleTime: 30_000,
  })
}

/**
 * With false nothing is fetched on its own, though data already in the cache is still returned.
 */
export function useMyAnimeList(enabled = true) {
  return useQuery({ ...myAnimeListQuery(useAuthSession()), enabled })
}

/**
 * The viewer's entry of one title, or null. Every card asks, so it is a view of the one list: a card is
 * drawn again when its own entry has changed, as long as it reads nothing else of the query.
 */
export function useAnimeListEntry(animeId: number) {
  // A stable function lets the query skip the selection while neither the data nor animeId has
  // changed. An inline one would do the lookup on each render.
  const select = useCallback(
    (list: AnimeListEntryResponse[]) => findAnimeListEntry(list, animeId),
    [animeId],
  )
  return useQuery({ ...myAnimeListQuery(useAuthSession()), select })
}

/**
 * Unlike the viewer's own list, this one doesn't need an authenticated session, only one that
 * passes knowsViewer. Without a userId it stays idle.
 */
function userAnimeListQuery(session: AuthSessionState, userId: string | undefined) {
  return queryOptions({
    queryKey: animeListKeys.user(userId, sessionScopeKey(session)),
    queryFn:
      userId && knowsViewer(session)
        ? ({ signal }) => fetchUserAnimeList(userId, { signal })
        : skipToken,
    staleTime: 30_000,
  })
}

export function useUserAnimeList(userId: string | undefined) {
  return useQuery(userAnimeListQuery(useAuthSession(), userId))
}

/**
 * Authentication is required here, so for a guest the hook stays pending without a request; a
 * component shouldn't take isPending alone as a sign of loading.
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
