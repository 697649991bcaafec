/*
 * Reads and changes custom lists through the API and defines the queries that cache the reads. A
 * read goes from a hook to query options keyed by the session's scope, and from there to a fetch
 * function that validates the reply. Changes are plain functions that don't touch the query cache.
 * New names are normalized and validated before they are sent, and a new entry is validated too.
 */
import { queryOptions, skipToken, useQuery } from '@tanstack/react-query'
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { encodePathSegment } from '@/shared/api/http/path-segment'
import { withoutCache, withoutToast } from '@/shared/api/http/request-options'
import { customListKeys } from '@/shared/api/queries/query-keys'
import {
  type CustomListCreateRequest,
  type CustomListDetailResponse,
  type CustomListEntryRequest,
  type CustomListEntryResponse,
  type CustomListMembershipResponse,
  type CustomListRenameRequest,
  type CustomListResponse,
  validateCustomList,
  validateCustomListCreateRequest,
  validateCustomListDetail,
  validateCustomListEntry,
  validateCustomListEntryRequest,
  validateCustomListMembership,
  validateCustomListRenameRequest,
  validateCustomLists,
} from '@/shared/contracts/custom-lists.contract'
import { normalizeNameText } from '@/shared/contracts/name-text'
import { requireValid } from '@/shared/contracts/require-valid'
import {
  type AuthSessionState,
  isSessionKnown,
  sessionScopeKey,
} from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'

/**
 * The base of the paths for reading, renaming and deleting a list and for its entries, so the id
 * is encoded in one place.
 */
const listPath = (listId: string) => `/customlists/${encodePathSegment(listId)}`

function nameRequest(text: string): CustomListRenameRequest {
  return { name: normalizeNameText(text) }
}

/**
 * Uses the same normalization and validator as `requireListName`, so a name that passes here isn't
 * refused when it is sent. Spaces around a name don't count towards its length.
 */
export function isValidCustomListName(text: string): boolean {
  return validateCustomListRenameRequest(nameRequest(text))
}

/**
 * Returns the normalized name as a request body, or throws before anything is sent.
 */
function requireListName(text: string): CustomListRenameRequest {
  return requireValid(
    nameRequest(text),
    validateCustomListRenameRequest,
    'Некорректное название списка',
  )
}

export async function fetchMyCustomLists(
  options?: ApiRequestOptions,
): Promise<CustomListResponse[]> {
  return requireValid(
    await apiClient.get('/customlists', withoutCache(options)),
    validateCustomLists,
    'Некорректный ответ пользовательских списков',
  )
}

/**
 * Runs only for a signed-in viewer; otherwise `skipToken` keeps it idle. The session's scope in
 * the key keeps lists read in one session apart from those of another. For 30 seconds a cached
 * result counts as fresh and isn't fetched again on mount.
 */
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

export async function fetchUserCustomLists(
  userId: string,
  options?: ApiRequestOptions,
): Promise<CustomListResponse[]> {
  return requireValid(
    await apiClient.get(`/customlists/users/${encodePathSegment(userId)}`, withoutCache(options)),
    validateCustomLists,
    'Некорректный ответ списков пользователя',
  )
}

/**
 * The condition is a known session, not an authenticated one as for the viewer's own lists. Until
 * the session is known its scope may still change, and a reply would be cached under a key that is
 * soon left behind. An undefined or empty user id also keeps the query idle.
 */
function userCustomListsQuery(session: AuthSessionState, userId: string | undefined) {
  return queryOptions({
    queryKey: customListKeys.user(userId, sessionScopeKey(session)),
    queryFn:
      userId && isSessionKnown(session)
        ? ({ signal }) => fetchUserCustomLists(userId, { signal })
        : skipToken,
    staleTime: 30_000,
  })
}

export function useUserCustomLists(userId: string | undefined) {
  return useQuery(userCustomListsQuery(useAuthSession(), userId))
}

export async function fetchCustomList(
  listId: string,
  options?: ApiRequestOptions,
): Promise<CustomListDetailResponse> {
  return requireValid(
    await apiClient.get(listPath(listId), withoutCache(options)),
    validateCustomListDetail,
    'Некорректный ответ списка',
  )
}

/**
 * Waits for a known session and a list id, like the query for a user's lists. The scope is in the
 * key here too, so a list is read again when the session's scope changes.
 */
export function customListQuery(session: AuthSessionState, listId: string | undefined) {
  return queryOptions({
    queryKey: customListKeys.detail(listId, sessionScopeKey(session)),
    queryFn:
      listId && isSessionKnown(session)
        ? ({ signal }) => fetchCustomList(listId, { signal })
        : skipToken,
    staleTime: 30_000,
  })
}

export function useCustomListDetail(listId: string | undefined) {
  return useQuery(customListQuery(useAuthSession(), listId))
}

export async function createCustomList(
  params: CustomListCreateRequest,
  options?: ApiRequestOptions,
): Promise<CustomListResponse> {
  // The normalized name has to be spread last, to replace the one in `params`. The other fields
  // stay in the body, so the next check sees them and can refuse one that doesn't belong there.
  const body = { ...params, ...requireListName(params.name) }
  requireValid(body, validateCustomListCreateRequest, 'Некорректное создание списка')
  return requireValid(
    await apiClient.post('/customlists', body, withoutToast(options)),
    validateCustomList,
    'Некорректный результат создания списка',
  )
}

export async function renameCustomList(
  listId: string,
  name: string,
  options?: ApiRequestOptions,
): Promise<CustomListResponse> {
  const body = requireListName(name)
  return requireValid(
    await apiClient.patch(listPath(listId), body, withoutToast(options)),
    validateCustomList,
    'Некорректный результат изменения списка',
  )
}

export async function deleteCustomList(listId: string, options?: ApiRequestOptions): Promise<void> {
  await apiClient.empty('DELETE', listPath(listId), undefined, withoutToast(options))
}

/** The ids of the viewer's lists that contain a title. */
export async function fetchCustomListMembership(
  animeId: number,
  options?: ApiRequestOptions,
): Promise<CustomListMembershipResponse> {
  return requireValid(
    await apiClient.get(`/customlists/contains/${animeId}`, withoutCache(options)),
    validateCustomListMembership,
    'Некорректный ответ принадлежности аниме к спискам',
  )
}

/**
 * Needs a signed-in viewer, since it asks about the viewer's own lists. The id is compared with
 * null rather than tested for truth, so an id of 0 would still be requested. The result goes stale
 * after 15 seconds, sooner than the lists themselves.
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
 * `enabled` can hold the query back when the id and the session would allow it, but true doesn't
 * start a query that has `skipToken`.
 */
export function useCustomListMembership(animeId: number | null, enabled = true) {
  return useQuery({ ...customListMembershipQuery(useAuthSession(), animeId), enabled })
}

export async function addCustomListEntry(
  listId: string,
  data: CustomListEntryRequest,
  options?: ApiRequestOptions,
): Promise<CustomListEntryResponse> {
  requireValid(data, validateCustomListEntryRequest, 'Некорректное добавление аниме в список')
  const errorText = 'Некорректный результат добавления аниме в список'
  const response = await apiClient.post(`${listPath(listId)}/entries`, data, withoutToast(options))
  const entry = requireValid(response, validateCustomListEntry, errorText)
  // A well-formed reply can still be about another title: if 5 was sent and 6 comes back, this
  // throws the same error as a malformed reply. The request has already been answered by then, so
  // the error doesn't mean that nothing was changed.
  if (entry.anilist_id !== data.anilist_id) throw new TypeError(errorText)
  return entry
}

/**
 * The entry is addressed by its title's id, the value sent as `anilist_id` when it was added, and
 * not by an id of the entry.
 */
export async function removeCustomListEntry(
  listId: string,
  animeId: number,
  options?: ApiRequestOptions,
): Promise<void> {
  const path = `${listPath(listId)}/entries/${animeId}`
  await apiClient.empty('DELETE', path, undefined, withoutToast(options))
}
