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

// The sign-in pages and dialogs show failures themselves: none of these calls shows a toast.

function sessionCall(options?: ApiRequestOptions): ApiRequestOptions {
  clearPreloadedResponses()
  return { ...withoutToast(options), sessionProbe: true }
}

/** To sign in, or to link one more account to the profile that is signed in. */
export type AuthPurpose = 'login' | 'link'

export async function fetchOwnProfile(
  options?: ApiRequestOptions,
): Promise<AccountProfileResponse> {
  const reply = await apiClient.get('/users/me', withoutToast(options))
  return requireValid(reply, isAccountProfile, 'Некорректный профиль аккаунта')
}

/** The browser goes to this address itself: it is a page, not a call. */
export function googleLoginUrl(): string {
  return `${apiOrigin()}/api/v1/auth/google`
}

export async function fetchGoogleLinkUrl(options?: ApiRequestOptions): Promise<string> {
  const reply = await apiClient.post('/auth/google/link', undefined, withoutToast(options))
  return requireAuthUrl(reply)
}

const nativeGooglePaths = { login: '/auth/google/native', link: '/auth/google/native/link' }

export async function fetchNativeGoogleAuthUrl(
  purpose: AuthPurpose,
  challenge: string,
  options?: ApiRequestOptions,
): Promise<string> {
  const request = requireValid(
    { code_challenge: challenge },
    isPkceChallengeRequest,
    'Некорректные параметры авторизации',
  )
  const reply = await apiClient.post(nativeGooglePaths[purpose], request, withoutToast(options))
  return requireAuthUrl(reply)
}

function requireAuthUrl(reply: unknown): string {
  return requireValid(reply, isAuthUrlResponse, 'Некорректная ссылка авторизации').url
}

const telegramPaths = { login: '/auth/telegram/init', link: '/auth/telegram/link/init' }

export async function startTelegramAuth(
  purpose: AuthPurpose,
  options?: ApiRequestOptions,
): Promise<TelegramLoginSessionResponse> {
  const reply = await apiClient.post(telegramPaths[purpose], undefined, withoutToast(options))
  return requireValid(reply, isTelegramLoginSessionResponse, 'Некорректная сессия Telegram')
}

export async function fetchTelegramAuthStatus(
  token: string,
  options?: ApiRequestOptions,
): Promise<TelegramLoginStatusResponse> {
  const reply = await apiClient.get(
    `/auth/telegram/status/${encodePathSegment(token)}`,
    withoutCache(options),
  )
  return requireValid(reply, isTelegramLoginStatusResponse, 'Некорректное подтверждение Telegram')
}

/** The verifier belongs to a sign-in that the Android app began; a browser's has none. */
export async function exchangeAuthCode(
  code: string,
  verifier: string | undefined,
  options?: ApiRequestOptions,
): Promise<void> {
  const request = requireValid(
    verifier === undefined ? { code } : { code, code_verifier: verifier },
    isAuthExchangeRequest,
    'Некорректный код авторизации',
  )
  const reply = await apiClient.post('/auth/exchange', request, sessionCall(options))
  requireValid(reply, isAuthExchangeResponse, 'Некорректный результат авторизации')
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
  const reply = await apiClient.post('/auth/tma', request, sessionCall(options))
  return requireValid(
    reply,
    isMiniAppLoginResponse,
    'Некорректный результат входа Telegram Mini App',
  )
}

/** Takes no signal: a sign-out that has begun is carried through. */
export async function logoutSession(): Promise<void> {
  requireCommandAck(await apiClient.post('/auth/logout', undefined, sessionCall()))
}
