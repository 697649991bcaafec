import { parseUrl } from './parse-url'
import { pathParameters } from './path-parameters'

const storageKey = 'vantik-return-path'

export const setupProfilePath = '/setup-profile'

const signInPaths = ['/login', '/auth/callback', setupProfilePath]

/** Returning to one of these pages after signing in would cause a redirect loop. */
export function isSignInPath(pathname: string): boolean {
  return signInPaths.some((path) => pathParameters(path, pathname))
}

/** Validates a `redirect` parameter. Against open redirects, throws for URLs of other sites. */
export function parseRedirectTarget(text: string): string {
  const site = 'https://site.invalid'
  const url = parseUrl(text, site)
  const isExternal =
    // Browsers remove tabs and line breaks from URLs.
    !/^\/[^\t\n\r]*$/.test(text) ||
    url?.origin !== site ||
    // "/.//host" has the path "//host", which would be the URL of another host.
    url.pathname.startsWith('//')
  if (isExternal) throw new TypeError('Redirect target is not an address of this site')
  if (isSignInPath(url.pathname)) {
    throw new TypeError('Redirect target is a page of the sign-in')
  }
  return url.pathname + url.search + url.hash
}

/** The sign-in page with a redirect back to the current page. */
export function signInPathFrom(location: {
  pathname: string
  search: string
  hash: string
}): string {
  const { pathname, search, hash } = location
  if (isSignInPath(pathname)) return '/login'
  return `/login?redirect=${encodeURIComponent(pathname + search + hash)}`
}

/**
 * Stores where to continue after signing in or setting up a profile. With an invalid path or blocked storage, that is the
 * home page.
 */
export function saveReturnPath(path: string): void {
  try {
    sessionStorage.removeItem(storageKey)
    sessionStorage.setItem(storageKey, parseRedirectTarget(path))
  } catch {}
}

/** Removes the stored path, so call it only once per mount. */
export function loadReturnPath(fallback = '/'): string {
  try {
    const path = sessionStorage.getItem(storageKey)
    sessionStorage.removeItem(storageKey)
    return path === null ? fallback : parseRedirectTarget(path)
  } catch {
    return fallback
  }
}
