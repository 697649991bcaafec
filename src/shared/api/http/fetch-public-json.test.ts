import { afterEach, expect, test, vi } from 'vitest'
import { fetchPublicJson } from './fetch-public-json'

afterEach(() => vi.unstubAllGlobals())

const read = (response: Response, maxBytes = 100) => {
  vi.stubGlobal('fetch', async () => response)
  return fetchPublicJson('/direct.json', { timeoutMs: 1000, maxBytes })
}

test('reading stops at the size limit', async () => {
  expect(await read(new Response('[1,2]'), 5)).toEqual([1, 2])
  const cancel = vi.fn()
  const endless = new ReadableStream({
    pull: (controller) => controller.enqueue(new Uint8Array(4)),
    cancel,
  })
  await expect(read(new Response(endless), 5)).rejects.toMatchObject({
    cause: { message: 'Public response exceeds size limit' },
  })
  expect(cancel).toHaveBeenCalledOnce()
  expect(await read(new Response('', { status: 404 }))).toBeNull()
  await expect(read(new Response('', { status: 500 }))).rejects.toThrow('Update metadata HTTP 500')
})

test('a timeout or the caller’s signal aborts the request', async () => {
  vi.stubGlobal('fetch', (_url: string, { signal }: { signal: AbortSignal }) => {
    return new Promise((_, reject) => {
      signal.addEventListener('abort', () => reject(signal.reason))
    })
  })
  const limits = { timeoutMs: 5, maxBytes: 100 }
  await expect(fetchPublicJson('/direct.json', limits)).rejects.toThrow(/abort/i)
  const caller = new AbortController()
  const request = fetchPublicJson('/direct.json', { ...limits, timeoutMs: 60_000 }, caller.signal)
  caller.abort(new Error('left'))
  await expect(request).rejects.toThrow('left')
})
