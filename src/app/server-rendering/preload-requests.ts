import { feedPaging } from '@/shared/contracts/tables/posts'
import { apiOrigin } from '@/shared/env'
import { isSignInPath } from '@/shared/urls/sign-in-redirect'
import { matchRoute } from '../routes/route-table'

/** The URLs must be exactly those that the pages request, or the data would be fetched twice. */
const pageRequests: Readonly<Record<string, string>> = {
  '/feed': `/me/posts/feed?limit=${feedPaging.feedPageSize}`,
  '/messages': '/me/messages/conversations',
  '/my-list': '/animelist',
  '/my-list/main': '/animelist',
}

/**
 * Tells `index.html` which API responses to preload while the scripts load: the session check and, for signed-in
 * viewers, their page's data. Sign-in pages preload nothing, because signing in makes the responses stale.
 */
export function preloadRequestsMarkup({ pathname, origin }: URL): string {
  if (isSignInPath(pathname)) return ''
  const pageRequest = pageRequests[matchRoute(pathname).route.path]
  // Same-origin URLs stay relative: behind a proxy the server may see another origin than the browser.
  const api = `${apiOrigin().replace(origin, '')}/api/v1`
  const urls = ['/users/me', ...(pageRequest ? [pageRequest] : [])].map((path) => api + path)
  return `<meta name="first-questions" content="${urls.join(' ')}" />`
}
