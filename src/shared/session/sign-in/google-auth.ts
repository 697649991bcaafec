import { UnsupportedBrowserError } from '@/shared/api/errors/api-errors'
import { isNativeShell } from '@/shared/api/native/platform'
import { authConfig } from '@/shared/contracts/tables/auth'
import { loadScript } from '@/shared/ui/on-demand/load-script'
import { saveReturnPath } from '@/shared/urls/sign-in-redirect'
import { encodeBase64Url } from '@/shared/utils/base64-url'
import {
  type AuthPurpose,
  fetchGoogleLinkUrl,
  fetchNativeGoogleAuthUrl,
  googleLoginUrl,
} from '../auth-api'
import { clearPendingTelegramLogin } from './pending-telegram-login'
import { readSessionStorage, writeSessionStorage } from './safe-session-storage'

// Against login CSRF: a link with somebody else's code would sign its reader in as that person. So a tab stores a marker
// before it goes to Google, and only accepts a code when it finds the marker.

const markerStorageKey = 'vantik-google-sign-in'
/** The Android app's PKCE verifier takes the place of the marker. */
const verifierStorageKey = 'vantik-native-oauth-verifier'

let running: AbortController | undefined

export async function startGoogleAuth(purpose: AuthPurpose, caller?: AbortSignal): Promise<void> {
  caller?.throwIfAborted()
  clearPendingTelegramLogin()
  cancelNativeAuth()
  const controller = new AbortController()
  const abort = () => controller.abort(caller?.reason)
  running = controller
  caller?.addEventListener('abort', abort, { once: true })
  try {
    await (isNativeShell() ? startInNativeApp : startInBrowser)(purpose, controller.signal)
  } finally {
    caller?.removeEventListener('abort', abort)
    if (running === controller) running = undefined
  }
}

async function startInBrowser(purpose: AuthPurpose, signal: AbortSignal): Promise<void> {
  const url = purpose === 'login' ? googleLoginUrl() : await fetchGoogleLinkUrl({ signal })
  signal.throwIfAborted()
  writeSessionStorage(markerStorageKey, purpose)
  // Storage is blocked: the tab would reject the code it returns with.
  if (readSessionStorage(markerStorageKey) === null) throw new UnsupportedBrowserError()
  // Back navigation from Google cancels the sign-in.
  window.addEventListener('pageshow', clearMarker, { once: true })
  location.assign(url)
}

async function startInNativeApp(purpose: AuthPurpose, signal: AbortSignal): Promise<void> {
  const verifier = encodeBase64Url(
    crypto.getRandomValues(new Uint8Array(authConfig.pkceEntropyBytes)),
  )
  const digest = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(verifier))
  signal.throwIfAborted()
  const challenge = encodeBase64Url(new Uint8Array(digest))
  const url = await fetchNativeGoogleAuthUrl(purpose, challenge, { signal })
  const { openInAppBrowser } = await loadScript(() => import('@/shared/api/native/in-app-browser'))
  signal.throwIfAborted()
  try {
    localStorage.setItem(verifierStorageKey, verifier)
    if (purpose === 'link') saveReturnPath(location.pathname + location.search)
    await openInAppBrowser(url)
  } catch (error) {
    clearNativeVerifier(verifier)
    throw error
  }
}

/** A code that arrives after this is rejected. */
export function cancelNativeAuth(): void {
  running?.abort()
  running = undefined
  if (isNativeShell()) localStorage.removeItem(verifierStorageKey)
}

const clearMarker = () => writeSessionStorage(markerStorageKey, null)

/** Whether the Android app waits for a Google sign-in to return. */
export function isNativeAuthPending(): boolean {
  return localStorage.getItem(verifierStorageKey) !== null
}

/** Null when this tab or app hasn't started a sign-in. Each proof is valid for one code. */
export function takeSignInProof(): { verifier: string | undefined } | null {
  if (isNativeShell()) {
    const verifier = localStorage.getItem(verifierStorageKey)
    localStorage.removeItem(verifierStorageKey)
    return verifier ? { verifier } : null
  }
  const marker = readSessionStorage(markerStorageKey)
  clearMarker()
  return marker === null ? null : { verifier: undefined }
}

/** A tab that returns from Google to any page but the callback has abandoned its sign-in. */
export function clearAbandonedGoogleAuth(): void {
  if (location.pathname !== '/auth/callback') clearMarker()
}

/** Keeps the verifier of a newer sign-in. */
function clearNativeVerifier(verifier: string): void {
  if (localStorage.getItem(verifierStorageKey) === verifier) {
    localStorage.removeItem(verifierStorageKey)
  }
}
