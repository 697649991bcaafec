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
  const ask = async (method: string, path: string, body?: unknown) => {
    const reply = await site.fetch(
      new Request(`http://site/api/v1${path}`, {
        method,
        headers: { cookie },
        ...(body === undefined ? {} : { body: JSON.stringify(body) }),
      }),
    )
    cookie = reply.headers.get('set-cookie')?.split(';')[0] ?? cookie
    return reply
  }
  const signIn = async (person: string) => {
    const start = await ask('GET', '/auth/google')
    const page = start.headers.get('location')?.replace('/api/v1', '') ?? ''
    const back = await ask('GET', `${page}/choose?person=${person}`)
    const code = new URL(back.headers.get('location') ?? '', 'http://site').searchParams.get('code')
    return ask('POST', '/auth/exchange', { code })
  }
  return { site, ask, signIn }
}
