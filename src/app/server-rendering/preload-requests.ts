import { feedPaging } from '@/shared/contracts/tables/posts'
import { apiOrigin } from '@/shared/env'
import { isSignInPath } from '@/shared/urls/sign-in-redirect'
import { matchRoute } from '../routes/route-table'

/** What pages of the viewer's own begin with. An address that their code asks in other words would be asked twice. */
const ownQuestions: Readonly<Record<string, string>> = {
  '/feed': `/me/posts/feed?limit=${feedPaging.feedPageSize}`,
  '/messages': '/me/messages/conversations',
  '/my-list': '/animelist',
  '/my-list/main': '/animelist',
}

/**
 * Tells `index.html` what to ask before the scripts are there: who looks, and for somebody who is signed in what their
 * page begins with. A sign-in changes the answers, so its own pages ask for themselves.
 */
export function preloadRequestsMarkup({ pathname, origin }: URL): string {
  if (isSignInPath(pathname)) return ''
  const own = ownQuestions[matchRoute(pathname).route.path]
  // On the page's own origin without its name: the server may know it by another one.
  const api = `${apiOrigin().replace(origin, '')}/api/v1`
  const questions = ['/users/me', ...(own ? [own] : [])].map((path) => api + path)
  return `<meta name="first-questions" content="${questions.join(' ')}" />`
}
