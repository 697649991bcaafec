import { isNativeShell } from '@/shared/api/native/platform'

const testCookie = 'vantik-trial=1'
/** Required for cookies in a frame of another site. */
const frameAttributes = 'SameSite=None; Secure; Partitioned'

function writeTestCookie(seconds: number): void {
  // Safari rejects these without HTTPS, as on the local site.
  const attributes = location.protocol === 'https:' ? frameAttributes : 'SameSite=Lax'
  // biome-ignore lint/suspicious/noDocumentCookie: Safari has the Cookie Store API only since 18.4
  document.cookie = `${testCookie}; Path=/; Max-Age=${seconds}; ${attributes}`
}

/** Writes a test cookie, because `navigator.cookieEnabled` may be true although cookies are blocked. */
export function areCookiesEnabled(): boolean {
  // The Android app stores the session itself.
  if (isNativeShell()) return true
  writeTestCookie(60)
  const isEnabled = document.cookie.includes(testCookie)
  writeTestCookie(0)
  return isEnabled
}
