/*
 * Reads public profiles and changes the viewer's own. What goes out in an update and what comes
 * back both pass through requireValid, so callers work with checked shapes. The reading side is
 * layered: the hook takes the session, the query ties the cache entry to it, and the fetch
 * function does the request. The two changing functions return the resulting account profile and
 * leave the query cache as it was, so updating cached copies is up to their callers.
 */
import { queryOptions, skipToken, useQuery } from '@tanstack/react-query'
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { encodePathSegment } from '@/shared/api/http/path-segment'
import { withoutToast } from '@/shared/api/http/request-options'
import { socialKeys } from '@/shared/api/queries/query-keys'
import { isAuthProviderKind } from '@/shared/contracts/auth.contract'
import {
  type AccountProfileResponse,
  type AuthProviderKind,
  isAccountProfile,
  isProfileUpdate,
  isPublicProfile,
  type ProfileUpdateRequest,
  type PublicProfileResponse,
} from '@/shared/contracts/profiles.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import {
  type AuthSessionState,
  isSessionKnown,
  sessionScopeKey,
} from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'

export async function fetchPublicProfile(
  username: string,
  options?: ApiRequestOptions,
): Promise<PublicProfileResponse> {
  // The username is encoded as one path segment, so a slash in it can't lead to another endpoint.
  const response = await apiClient.get(
    `/users/${encodePathSegment(username)}`,
    withoutToast(options),
  )
  return requireValid(response, isPublicProfile, 'Некорректный публичный профиль')
}

/**
 * The session's scope is part of the key, so an answer cached under one scope isn't shown under
 * another. Until the session is known, skipToken keeps the query from running.
 */
export function publicProfileQuery(session: AuthSessionState, username: string) {
  return queryOptions({
    queryKey: socialKeys.publicProfile(username, sessionScopeKey(session)),
    queryFn: isSessionKnown(session)
      ? ({ signal }) => fetchPublicProfile(username, { signal })
      : skipToken,
  })
}

export function usePublicProfile(username: string) {
  return useQuery(publicProfileQuery(useAuthSession(), username))
}

export async function updateOwnProfile(
  update: ProfileUpdateRequest,
  options?: ApiRequestOptions,
): Promise<AccountProfileResponse> {
  // Checked before the request, so that a malformed update isn't sent.
  const request = requireValid(update, isProfileUpdate, 'Некорректное изменение профиля')
  const response = await apiClient.patch('/users/me', request, options)
  return requireValid(response, isAccountProfile, 'Некорректный результат изменения профиля')
}

export async function unlinkAuthProvider(
  provider: AuthProviderKind,
  options?: ApiRequestOptions,
): Promise<AccountProfileResponse> {
  const kind = requireValid(provider, isAuthProviderKind, 'Некорректный провайдер авторизации')
  const response = await apiClient.del(`/users/me/providers/${encodePathSegment(kind)}`, options)
  return requireValid(response, isAccountProfile, 'Некорректный профиль после отвязки аккаунта')
}
