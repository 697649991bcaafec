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

// A code signs its bearer in. One that this browser didn't ask for may have come with somebody else's link, and
// would make its reader that person. So a tab that goes to Google notes it down, and only such a tab accepts a code.

/** The mark of a tab that has gone to Google. */
const markStorageKey = 'vantik-google-sign-in'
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
  writeSessionStorage(markStorageKey, purpose)
  // Without its mark the tab would refuse the code that it comes back with.
  if (readSessionStorage(markStorageKey) === null) throw new UnsupportedBrowserError()
  // Somebody who comes back with the browser's button has given up.
  window.addEventListener('pageshow', forgetMark, { once: true })
  location.assign(url)
}

async function beginInShell(purpose: AuthPurpose, signal: AbortSignal): Promise<void> {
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

/** Drops a sign-in that is on its way to Google: what comes back from there is refused. */
export function cancelNativeAuth(): void {
  running?.abort()
  running = undefined
  if (isNativeShell()) localStorage.removeItem(verifierStorageKey)
}

const forgetMark = () => writeSessionStorage(markStorageKey, null)

/** Whether the Android app has sent somebody to Google who hasn't come back yet. */
export function isNativeAuthPending(): boolean {
  return localStorage.getItem(verifierStorageKey) !== null
}

/** What shows that the code which has come back was asked for here, or null. It is good for one code. */
export function takeSignInProof(): { verifier: string | undefined } | null {
  if (isNativeShell()) {
    const verifier = localStorage.getItem(verifierStorageKey)
    localStorage.removeItem(verifierStorageKey)
    return verifier ? { verifier } : null
  }
  const mark = readSessionStorage(markStorageKey)
  forgetMark()
  return mark === null ? null : { verifier: undefined }
}

/** A tab that comes back from Google to any other page than the one which takes codes has no use for its mark. */
export function clearAbandonedGoogleAuth(): void {
  if (location.pathname !== '/auth/callback') forgetMark()
}

/** A newer sign-in's verifier stays. */
function clearNativeVerifier(verifier: string): void {
  if (localStorage.getItem(verifierStorageKey) === verifier) {
    localStorage.removeItem(verifierStorageKey)
  }
}
