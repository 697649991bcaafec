import { vi } from 'vitest'

interface Call {
  /** Method and path below the API's own prefix. */
  request: string
  body: unknown
  cache: RequestCache | undefined
  keepalive: boolean | undefined
}

/** Stands in for the site's API in unit tests: answers every call alike and keeps what was sent. */
export function fakeApi() {
  const calls: Call[] = []
  let reply: () => Response
  vi.stubGlobal('fetch', async (url: string, init: RequestInit = {}) => {
    calls.push({
      request: `${init.method} ${url.replace('/api/v1', '')}`,
      body: typeof init.body === 'string' ? JSON.parse(init.body) : undefined,
      cache: init.cache,
      keepalive: init.keepalive,
    })
    return reply()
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
