import { isNativeShell } from '@/shared/api/native-shell'
import { authConfig } from '@/shared/contracts/tables/auth'
import { saveReturnPath } from '@/shared/places/return-path'
import {
  type AuthPurpose,
  fetchGoogleLinkUrl,
  fetchNativeGoogleAuthUrl,
  googleLoginUrl,
} from '../auth-api'
import { clearPendingTelegramLogin } from './pending-telegram-login'

/** The Android app proves with the verifier that the code which comes back was meant for it. */
const verifierStorageKey = 'vantik-native-oauth-verifier'

let running: AbortController | undefined

/** Resolves once the viewer is on the way to Google. */
export async function startGoogleAuth(purpose: AuthPurpose, caller?: AbortSignal): Promise<void> {
  caller?.throwIfAborted()
  clearPendingTelegramLogin()
  cancelNativeAuth()
  const own = new AbortController()
  const pass = () => own.abort(caller?.reason)
  running = own
  caller?.addEventListener('abort', pass, { once: true })
  try {
    await (isNativeShell() ? beginInShell : beginInBrowser)(purpose, own.signal)
  } finally {
    caller?.removeEventListener('abort', pass)
    if (running === own) running = undefined
  }
}

async function beginInBrowser(purpose: AuthPurpose, signal: AbortSignal): Promise<void> {
  const url = purpose === 'login' ? googleLoginUrl() : await fetchGoogleLinkUrl({ signal })
  signal.throwIfAborted()
  location.assign(url)
}

async function beginInShell(purpose: AuthPurpose, signal: AbortSignal): Promise<void> {
  const verifier = base64UrlEncode(
    crypto.getRandomValues(new Uint8Array(authConfig.pkceEntropyBytes)),
  )
  const digest = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(verifier))
  signal.throwIfAborted()
  const challenge = base64UrlEncode(new Uint8Array(digest))
  const url = await fetchNativeGoogleAuthUrl(purpose, challenge, { signal })
  const { Browser } = await import('@/shared/api/native-plugins')
  signal.throwIfAborted()
  try {
    localStorage.setItem(verifierStorageKey, verifier)
    if (purpose === 'link') saveReturnPath(location.pathname + location.search)
    await Browser.open({ url })
  } catch (error) {
    clearNativeVerifier(verifier)
    throw error
  }
}

export function base64UrlEncode(bytes: Uint8Array): string {
  return btoa(String.fromCharCode(...bytes))
    .replaceAll('+', '-')
    .replaceAll('/', '_')
    .replace(/=+$/, '')
}

/** Drops a sign-in that is on its way to Google: what comes back from there is refused. */
export function cancelNativeAuth(): void {
  running?.abort()
  running = undefined
  if (isNativeShell()) localStorage.removeItem(verifierStorageKey)
}

export function pendingNativeVerifier(): string | undefined {
  if (!isNativeShell()) return undefined
  const verifier = localStorage.getItem(verifierStorageKey)
  if (!verifier) throw new Error('No pending native authorization session')
  return verifier
}

/** A newer sign-in's verifier stays. */
export function clearNativeVerifier(verifier: string): void {
  if (localStorage.getItem(verifierStorageKey) === verifier) {
    localStorage.removeItem(verifierStorageKey)
  }
}
