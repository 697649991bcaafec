import { afterEach, beforeEach, vi } from 'vitest'

interface Call {
  /** Method and path below the API's own prefix. */
  request: string
  body: unknown
  cache: RequestCache | undefined
  keepalive: boolean | undefined
}

/**
 * Stands in for the site's API in every test of a file: answers all calls alike and keeps what was
 * sent. Each test begins without calls or an answer, and leaves no stubbed global behind.
 */
export function fakeApi() {
  const calls: Call[] = []
  let reply: (() => Response) | null

  async function fakeFetch(url: string, init: RequestInit = {}) {
    calls.push({
      request: `${init.method} ${url.replace('/api/v1', '')}`,
      body: typeof init.body === 'string' ? JSON.parse(init.body) : undefined,
      cache: init.cache,
      keepalive: init.keepalive,
    })
    if (!reply) throw new Error('The test has given the API no answer')
    return reply()
  }
  beforeEach(() => {
    calls.length = 0
    reply = null
    vi.stubGlobal('fetch', fakeFetch)
  })
  afterEach(() => {
    vi.unstubAllGlobals()
  })

  return {
    calls,
    answer(body: unknown, status = 200) {
      const headers = { 'Content-Type': 'application/json' }
      reply = () => new Response(JSON.stringify(body), { status, headers })
    },
    answerNothing() {
      reply = () => new Response(null, { status: 204 })
    },
  }
}
