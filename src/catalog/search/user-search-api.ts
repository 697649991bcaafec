/*
 * Finds users by name on the server, checking the request before it is sent and the reply before
 * it is used. The hook normalizes the typed text, builds the cache key from it and leaves timing
 * and cancelling to the debounced search, which calls the request function.
 */
import { apiClient } from '@/shared/api/http/api-client'
import { withoutCache } from '@/shared/api/http/request-options'
import { socialKeys } from '@/shared/api/queries/query-keys'
import { normalizeNameText } from '@/shared/contracts/name-text'
import { requireValid } from '@/shared/contracts/require-valid'
import { searchLimits } from '@/shared/contracts/tables/search'
import { codePointLength } from '@/shared/contracts/tables/text'
import {
  type UserSearchResultResponse,
  validateUserSearchRequest,
  validateUserSearchResults,
} from '@/shared/contracts/user-search.contract'
import { isSessionKnown, sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useDebouncedSearch } from './use-debounced-search'

/**
 * Rejects if the request or the reply breaks its contract. The hook turns such an error into an
 * empty list.
 */
export async function searchUsers(
  text: string,
  signal?: AbortSignal,
): Promise<UserSearchResultResponse[]> {
  // Has no effect on what the hook passes if normalizing twice changes nothing; other callers may
  // pass raw text.
  const q = normalizeNameText(text)
  // Longer than any name, and too long for the server.
  if (codePointLength(q) > searchLimits.maxLength) return []
  const { limit } = requireValid(
    { q, limit: searchLimits.dropdownLimit },
    validateUserSearchRequest,
    'Некорректный запрос поиска пользователей',
  )
  const query = new URLSearchParams({ q, limit: String(limit) })
  return requireValid(
    await apiClient.get(`/users/search?${query}`, withoutCache({ signal })),
    validateUserSearchResults,
    'Некорректные результаты поиска пользователей',
  )
}

/** Finds people while the viewer types. Idle until the session is known. */
export function useUserSearch(typed: string, enabled = true) {
  const session = useAuthSession()
  // The key and the request share this normalized text, so spellings that normalize alike use one
  // cache entry. The session's scope is part of the key too, which keeps results of different
  // scopes apart.
  const text = normalizeNameText(typed)
  const search = useDebouncedSearch({
    text,
    queryKey: socialKeys.userSearch(text, sessionScopeKey(session)),
    find: isSessionKnown(session) ? searchUsers : null,
    enabled,
  })
  // The status lets the caller tell a list that is empty because nothing was searched from one
  // without matches.
  return { ...search, viewerStatus: session.status }
}
