import { isNativeShell } from '@/shared/api/native/platform'

const trial = 'vantik-trial=1'
/** Without them a frame in another site's page keeps no cookie. */
const frameAttributes = 'SameSite=None; Secure; Partitioned'

function writeTrial(seconds: number): void {
  // Safari refuses these on the local site, which has no HTTPS.
  const attributes = location.protocol === 'https:' ? frameAttributes : 'SameSite=Lax'
  // biome-ignore lint/suspicious/noDocumentCookie: Safari has had another way only since 18.4
  document.cookie = `${trial}; Path=/; Max-Age=${seconds}; ${attributes}`
}

/** Whether a sign-in can last. It has to be tried: `navigator.cookieEnabled` may be true where settings forbid cookies. */
export function areCookiesEnabled(): boolean {
  // The Android app carries the session itself.
  if (isNativeShell()) return true
  writeTrial(60)
  const isKept = document.cookie.includes(trial)
  writeTrial(0)
  return isKept
}
