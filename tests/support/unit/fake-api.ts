import { afterEach, beforeEach, vi } from 'vitest'

interface Call {
  /** Method and path without the API's prefix. */
  request: string
  body: unknown
  cache: RequestCache | undefined
  keepalive: boolean | undefined
}

interface Answer {
  body: unknown
  status?: number
}

/** An API response with an error. */
export const errorResponse = (
  code: string,
  status: number,
  retry_after_seconds?: number,
): Answer => ({
  body: { error: { code, message: code, retry_after_seconds } },
  status,
})

/**
 * Replaces the site's API for all tests of a file: it responds as the test chooses, and records the requests. Calls,
 * responses and stubbed globals are reset after each test.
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
