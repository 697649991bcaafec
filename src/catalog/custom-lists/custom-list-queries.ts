/*
 * Defines the cached reads of custom lists and the hooks that run them for the current session.
 * Each query puts the session's scope key into its own key and uses skipToken as its function
 * until the session and the ID allow a request. The hooks only add the session, so the exported
 * query builders can also be used outside a component.
 */
import { queryOptions, skipToken, useQuery } from '@tanstack/react-query'
import { customListKeys } from '@/shared/api/query-keys'
import { type AuthSessionState, knowsViewer, sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import {
  fetchCustomList,
  fetchCustomListMembership,
  fetchMyCustomLists,
  fetchUserCustomLists,
} from './custom-list-api'

export function myCustomListsQuery(session: AuthSessionState) {
  return queryOptions({
    queryKey: customListKeys.my(sessionScopeKey(session)),
    queryFn:
      session.status === 'authenticated'
        ? ({ signal }) => fetchMyCustomLists({ signal })
        : skipToken,
    staleTime: 30_000,
  })
}

export function useMyCustomLists() {
  return useQuery(myCustomListsQuery(useAuthSession()))
}

/**
 * Asks for less than the viewer's own lists do: the session has to satisfy knowsViewer, not to be
 * authenticated. An undefined or empty userId sends nothing.
 */
function userCustomListsQuery(session: AuthSessionState, userId: string | undefined) {
  return queryOptions({
    queryKey: customListKeys.user(userId, sessionScopeKey(session)),
    queryFn:
      userId && knowsViewer(session)
        ? ({ signal }) => fetchUserCustomLists(userId, { signal })
        : skipToken,
    staleTime: 30_000,
  })
}

export function useUserCustomLists(userId: string | undefined) {
  return useQuery(userCustomListsQuery(useAuthSession(), userId))
}

/**
 * A missing listId still yields a key but no request, so a component can call the hook before it
 * has an ID.
 */
export function customListQuery(session: AuthSessionState, listId: string | undefined) {
  return queryOptions({
    queryKey: customListKeys.detail(listId, sessionScopeKey(session)),
    queryFn:
      listId && knowsViewer(session)
        ? ({ signal }) => fetchCustomList(listId, { signal })
        : skipToken,
    staleTime: 30_000,
  })
}

export function useCustomListDetail(listId: string | undefined) {
  return useQuery(customListQuery(useAuthSession(), listId))
}

/**
 * Null means that there is no title. It is compared explicitly, so the number 0 would still be
 * asked for, unlike an empty string in the queries above. The result goes stale after 15 seconds,
 * half the time of the lists.
 */
export function customListMembershipQuery(session: AuthSessionState, animeId: number | null) {
  return queryOptions({
    queryKey: customListKeys.contains(animeId, sessionScopeKey(session)),
    queryFn:
      animeId !== null && session.status === 'authenticated'
        ? ({ signal }) => fetchCustomListMembership(animeId, { signal })
        : skipToken,
    staleTime: 15_000,
  })
}

/**
 * Passing false holds the query back even for an authenticated viewer. Passing true can't force a
 * request where the query has skipToken.
 */
export function useCustomListMembership(animeId: number | null, enabled = true) {
  return useQuery({ ...customListMembershipQuery(useAuthSession(), animeId), enabled })
}
