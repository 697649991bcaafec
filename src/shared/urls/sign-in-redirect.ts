import { parseUrl } from './parse-url'
import { pathParameters } from './path-parameters'

const storageKey = 'vantik-return-path'

export const setupProfilePath = '/setup-profile'

const signInPaths = ['/login', '/auth/callback', setupProfilePath]

/** Pages of the sign-in itself, however the address is written: coming back to one would lead in a circle. */
export function isSignInPath(pathname: string): boolean {
  return signInPaths.some((path) => pathParameters(path, pathname))
}

/** The address within the site that a `redirect` names. Throws for everything that leads elsewhere. */
export function parseRedirectTarget(text: string): string {
  const site = 'https://site.invalid'
  const url = parseUrl(text, site)
  const leadsOut =
    // Browsers drop tabs and line breaks, and take what is left for another address.
    !/^\/[^\t\n\r]*$/.test(text) ||
    url?.origin !== site ||
    // "/.//host" is in the site, but as an address of its own its path names a host.
    url.pathname.startsWith('//')
  if (leadsOut) throw new TypeError('Redirect target is not an address of this site')
  if (isSignInPath(url.pathname)) {
    throw new TypeError('Redirect target is a page of the sign-in')
  }
  return url.pathname + url.search + url.hash
}

/** The sign-in that leads back to exactly where the viewer is. */
export function signInPathFrom(place: { pathname: string; search: string; hash: string }): string {
  const { pathname, search, hash } = place
  if (isSignInPath(pathname)) return '/login'
  return `/login?redirect=${encodeURIComponent(pathname + search + hash)}`
}

/**
 * Remembers where to go on after signing in or completing a profile, also across a visit to Google.
 * Where the browser keeps nothing, and for an address that leads elsewhere, the way leads home.
 */
export function saveReturnPath(address: string): void {
  try {
    sessionStorage.removeItem(storageKey)
    sessionStorage.setItem(storageKey, parseRedirectTarget(address))
  } catch {}
}

/** Takes the remembered address out, so that it leads there once. Read it once per mount. */
export function loadReturnPath(fallback = '/'): string {
  try {
    const address = sessionStorage.getItem(storageKey)
    sessionStorage.removeItem(storageKey)
    return address === null ? fallback : parseRedirectTarget(address)
  } catch {
    return fallback
  }
}
