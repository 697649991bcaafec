/*
 * Sends the sign-in, account-linking and sign-out requests, and checks the responses with the
 * contract guards before callers see them. Bodies built from a caller's input go through
 * `requireValid` first, so a malformed code or challenge rejects without a request. The exchange,
 * the Mini App login and the sign-out share `sessionRequest`, because they may change who is
 * signed in. The module keeps no state of its own.
 */
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { requireCommandAck } from '@/shared/api/http/command-ack'
import { encodePathSegment } from '@/shared/api/http/path-segment'
import { clearPreloadedResponses } from '@/shared/api/http/preloaded-responses'
import { withoutCache, withoutToast } from '@/shared/api/http/request-options'
import {
  isAuthExchangeRequest,
  isAuthExchangeResponse,
  isAuthUrlResponse,
  isMiniAppLoginRequest,
  isMiniAppLoginResponse,
  isPkceChallengeRequest,
  isTelegramLoginSessionResponse,
  isTelegramLoginStatusResponse,
  type MiniAppLoginResponse,
  type TelegramLoginSessionResponse,
  type TelegramLoginStatusResponse,
} from '@/shared/contracts/auth.contract'
import { type AccountProfileResponse, isAccountProfile } from '@/shared/contracts/profiles.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { apiOrigin } from '@/shared/env'

// The sign-in pages and dialogs show errors in place, so these requests show no toast.

function sessionRequest(options?: ApiRequestOptions): ApiRequestOptions {
  // Responses preloaded earlier may belong to the previous user, so they are dropped before the
  // request goes out.
  clearPreloadedResponses()
  // `sessionProbe` follows the spread, so a caller's options can't override it.
  return { ...withoutToast(options), sessionProbe: true }
}

/** `link` adds another sign-in method to the current profile. */
export type AuthPurpose = 'login' | 'link'

export async function fetchOwnProfile(
  options?: ApiRequestOptions,
): Promise<AccountProfileResponse> {
  const response = await apiClient.get('/users/me', withoutToast(options))
  return requireValid(response, isAccountProfile, 'Некорректный профиль аккаунта')
}

/** A page to navigate to, not an API request. */
export function googleLoginUrl(): string {
  // The full address is put together here because the browser navigates to it, while the paths
  // given to `apiClient` leave out `/api/v1`.
  return `${apiOrigin()}/api/v1/auth/google`
}

export async function fetchGoogleLinkUrl(options?: ApiRequestOptions): Promise<string> {
  const response = await apiClient.post('/auth/google/link', undefined, withoutToast(options))
  return requireAuthUrl(response)
}

/**
 * Indexed by `AuthPurpose`: `link` gives `/auth/google/native/link`.
 */
const nativeGooglePaths = { login: '/auth/google/native', link: '/auth/google/native/link' }

export async function fetchNativeGoogleAuthUrl(
  purpose: AuthPurpose,
  challenge: string,
  options?: ApiRequestOptions,
): Promise<string> {
  // Only the challenge is sent here. The matching verifier is needed later, in `exchangeAuthCode`.
  const request = requireValid(
    { code_challenge: challenge },
    isPkceChallengeRequest,
    'Некорректные параметры авторизации',
  )
  const response = await apiClient.post(nativeGooglePaths[purpose], request, withoutToast(options))
  return requireAuthUrl(response)
}

function requireAuthUrl(response: unknown): string {
  return requireValid(response, isAuthUrlResponse, 'Некорректная ссылка авторизации').url
}

const telegramPaths = { login: '/auth/telegram/init', link: '/auth/telegram/link/init' }

export async function startTelegramAuth(
  purpose: AuthPurpose,
  options?: ApiRequestOptions,
): Promise<TelegramLoginSessionResponse> {
  const response = await apiClient.post(telegramPaths[purpose], undefined, withoutToast(options))
  return requireValid(response, isTelegramLoginSessionResponse, 'Некорректная сессия Telegram')
}

export async function fetchTelegramAuthStatus(
  token: string,
  options?: ApiRequestOptions,
): Promise<TelegramLoginStatusResponse> {
  // The token is encoded so that a slash in it can't change the path. A cached response could hide
  // that the status has changed since.
  const response = await apiClient.get(
    `/auth/telegram/status/${encodePathSegment(token)}`,
    withoutCache(options),
  )
  return requireValid(
    response,
    isTelegramLoginStatusResponse,
    'Некорректное подтверждение Telegram',
  )
}

/** Only sign-ins of the Android app have a PKCE verifier. */
export async function exchangeAuthCode(
  code: string,
  verifier: string | undefined,
  options?: ApiRequestOptions,
): Promise<void> {
  // Without a verifier the key is left out of the body altogether, which gives `{ code }`.
  const request = requireValid(
    verifier === undefined ? { code } : { code, code_verifier: verifier },
    isAuthExchangeRequest,
    'Некорректный код авторизации',
  )
  const response = await apiClient.post('/auth/exchange', request, sessionRequest(options))
  // The response is checked but not returned, so callers learn who is signed in from a separate
  // request such as `fetchOwnProfile`.
  requireValid(response, isAuthExchangeResponse, 'Некорректный результат авторизации')
}

export async function loginWithTelegramMiniApp(
  initData: string,
  options?: ApiRequestOptions,
): Promise<MiniAppLoginResponse> {
  const request = requireValid(
    { init_data: initData },
    isMiniAppLoginRequest,
    'Некорректные данные Telegram Mini App',
  )
  const response = await apiClient.post('/auth/tma', request, sessionRequest(options))
  return requireValid(
    response,
    isMiniAppLoginResponse,
    'Некорректный результат входа Telegram Mini App',
  )
}

/** A sign-out can't be aborted. */
export async function logoutSession(): Promise<void> {
  // No options are passed, so no caller's signal reaches the request.
  requireCommandAck(await apiClient.post('/auth/logout', undefined, sessionRequest()))
}
