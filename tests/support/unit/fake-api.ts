import { afterEach, beforeEach, vi } from 'vitest'

interface Call {
  /** Method and path below the API's own prefix. */
  request: string
  body: unknown
  cache: RequestCache | undefined
  keepalive: boolean | undefined
}

interface Answer {
  body: unknown
  status?: number
}

/** What an API answers that refuses. */
export const errorResponse = (
  code: string,
  status: number,
  retry_after_seconds?: number,
): Answer => ({
  body: { error: { code, message: code, retry_after_seconds } },
  status,
})

/**
 * Stands in for the site's API in every test of a file: answers all calls alike, or as a test chooses, and keeps what
 * was sent. Each test begins without calls or an answer, and leaves no stubbed global behind.
 */
export function fakeApi() {
  const calls: Call[] = []
  let reply: ((call: Call) => Response) | null

  async function fakeFetch(url: string, init: RequestInit = {}) {
    const call = {
      request: `${init.method} ${url.replace('/api/v1', '')}`,
      body: typeof init.body === 'string' ? JSON.parse(init.body) : undefined,
      cache: init.cache,
      keepalive: init.keepalive,
    }
    calls.push(call)
    if (!reply) throw new Error('The test has given the API no answer')
    return reply(call)
  }
  beforeEach(() => {
    calls.length = 0
    reply = null
    vi.stubGlobal('fetch', fakeFetch)
  })
  afterEach(() => {
    vi.unstubAllGlobals()
  })

  function answerBy(choose: (call: Call) => Answer): void {
    const headers = { 'Content-Type': 'application/json' }
    reply = (call) => {
      const { body, status = 200 } = choose(call)
      return new Response(JSON.stringify(body), { status, headers })
    }
  }

  return {
    calls,
    answerBy,
    answer: (body: unknown, status = 200) => answerBy(() => ({ body, status })),
    answerNothing() {
      reply = () => new Response(null, { status: 204 })
    },
  }
}
