/*
 * Runs the site in-process for tests: requests go straight to its fetch function, without a
 * network. The cookie is shared by all calls of one client, so signing in affects the requests
 * that follow.
 */
import type { Host } from './server-rendering/pages'
import { createSite } from './site'

const host: Host = {
  indexHtml: async () => '<!--head--><!--links--><div id="root"><!--app--></div><!--bootstrap-->',
  loadRenderer: () => import('@/app/server-rendering/render-page'),
  pageLinks: () => '',
}

/** Calls the mock API in unit tests. Keeps cookies like a browser. */
export function testClient() {
  const site = createSite(host)
  let cookie = ''
  const request = async (method: string, path: string, body?: unknown) => {
    const response = await site.fetch(
      new Request(`http://site/api/v1${path}`, {
        method,
        headers: { cookie },
        ...(body === undefined ? {} : { body: JSON.stringify(body) }),
      }),
    )
    // Keeps just the name and value: "a=1; Path=/" becomes "a=1". A response without the header
    // leaves the earlier cookie in place.
    cookie = response.headers.get('set-cookie')?.split(';')[0] ?? cookie
    return response
  }
  const signIn = async (username: string) => {
    const signInPage = await request('GET', '/auth/google')
    // The prefix is removed because request adds it again.
    const page = signInPage.headers.get('location')?.replace('/api/v1', '') ?? ''
    const response = await request('GET', `${page}/choose?person=${username}`)
    // The base address lets a relative redirect be parsed; only the code is read from it.
    const code = new URL(response.headers.get('location') ?? '', 'http://site').searchParams.get(
      'code',
    )
    return request('POST', '/auth/exchange', { code })
  }
  return { site, request, signIn }
}
