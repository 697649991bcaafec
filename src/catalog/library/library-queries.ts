import { queryOptions, skipToken } from '@tanstack/react-query'
import { animeListKeys } from '@/shared/api/query-keys'
import { type AuthSessionState, knowsViewer, sessionScopeKey } from '@/shared/session/session-scope'
import { fetchAnimeListCompatibility, fetchMyAnimeList, fetchUserAnimeList } from './library-api'

export function myAnimeListQuery(session: AuthSessionState) {
  return queryOptions({
    queryKey: animeListKeys.my(sessionScopeKey(session)),
    queryFn:
      session.status === 'authenticated' ? ({ signal }) => fetchMyAnimeList({ signal }) : skipToken,
    staleTime: 30_000,
  })
}

export function userAnimeListQuery(session: AuthSessionState, userId: string | undefined) {
  return queryOptions({
    queryKey: animeListKeys.user(userId, sessionScopeKey(session)),
    queryFn:
      userId && knowsViewer(session)
        ? ({ signal }) => fetchUserAnimeList(userId, { signal })
        : skipToken,
    staleTime: 30_000,
  })
}

export function animeListCompatibilityQuery(session: AuthSessionState, userId: string | undefined) {
  return queryOptions({
    queryKey: animeListKeys.compatibility(userId, sessionScopeKey(session)),
    queryFn:
      userId && session.status === 'authenticated'
        ? ({ signal }) => fetchAnimeListCompatibility(userId, { signal })
        : skipToken,
    staleTime: 60_000,
  })
}
