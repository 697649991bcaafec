import {
  environmentManager,
  focusManager,
  InfiniteQueryObserver,
  type QueryClient,
  QueryObserver,
} from '@tanstack/react-query'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppError } from '../errors/api-errors'
import { invalidateQueries, invalidateUnlessBackingOff } from './invalidate-queries'
import { createQueryClient } from './query-client'

const queryKey = ['chat']
const filters = { queryKey: ['chat'] }

let client: QueryClient
/** Answers the reads, the oldest first. */
let replies: ((reply: string | Promise<string>) => void)[]
let reads: number
const queryFn = ({ signal }: { signal: AbortSignal }) => {
  reads += 1
  return new Promise<string>((resolve, reject) => {
    replies.push(resolve)
    signal.addEventListener('abort', () => reject(signal.reason))
  })
}
async function reply(text: string | Promise<string>): Promise<void> {
  replies.shift()?.(text)
  await vi.advanceTimersByTimeAsync(0)
}
/** `pause` is what the server asks for, in seconds. */
const refuse = (pause?: number) =>
  reply(Promise.reject(new AppError('RATE_LIMITED', 'later', 429, pause)))

beforeEach(() => {
  vi.useFakeTimers()
  // The library sets no timers where it finds no window.
  environmentManager.setIsServer(() => false)
  client = createQueryClient()
  client.mount()
  replies = []
  reads = 0
})
afterEach(() => {
  focusManager.setFocused(undefined)
  client.unmount()
  client.clear()
  vi.useRealTimers()
})

test('whatever changes while a list is read, that read is shown, and exactly one more follows', async () => {
  const chat = new QueryObserver(client, { queryKey, queryFn })
  const leave = chat.subscribe(() => {})
  await reply('one')
  const settled = vi.fn()
  for (let change = 0; change < 5; change += 1)
    void invalidateQueries(client, filters).then(settled)
  expect(reads).toBe(2)
  await reply('two')
  expect(chat.getCurrentResult().data).toBe('two')
  expect(reads).toBe(3)
  // What changes now may be missing in the read that has just begun.
  void invalidateQueries(client, filters).then(settled)
  await reply('three')
  expect(reads).toBe(4)
  await reply('four')
  expect(chat.getCurrentResult()).toMatchObject({ data: 'four', isFetching: false })
  expect(reads).toBe(4)
  expect(settled).toHaveBeenCalledTimes(6)
  leave()
})

test('a list whose page is left while it is read counts as out of date', async () => {
  client.setQueryData(queryKey, 'one')
  const leave = new QueryObserver(client, { queryKey, queryFn }).subscribe(() => {})
  void invalidateQueries(client, filters)
  leave()
  await vi.advanceTimersByTimeAsync(0)
  expect(client.getQueryState(queryKey)).toMatchObject({ data: 'one', isInvalidated: true })
  expect(reads).toBe(1)
})

test('a change waits also for the next page that took the place of a read', async () => {
  const pages = new InfiniteQueryObserver(client, {
    queryKey,
    queryFn,
    initialPageParam: 0,
    getNextPageParam: (_page, all) => all.length,
  })
  const leave = pages.subscribe(() => {})
  await reply('new')
  void invalidateQueries(client, filters)
  void invalidateQueries(client, filters)
  void pages.fetchNextPage()
  replies.shift()
  await reply('old')
  expect(pages.getCurrentResult().data?.pages).toEqual(['new', 'old'])
  await reply('newer')
  await reply('old')
  expect(pages.getCurrentResult().data?.pages).toEqual(['newer', 'old'])
  leave()
})

test('a read that never ends holds up the next one for half a minute at most', async () => {
  const chat = new QueryObserver(client, { queryKey, queryFn })
  const leave = chat.subscribe(() => {})
  void invalidateQueries(client, filters)
  replies.shift()
  await vi.advanceTimersByTimeAsync(30_000)
  await reply('one')
  expect(chat.getCurrentResult().data).toBe('one')
  leave()
})

test('what has been refused is read again after a pause, which others don’t shorten', async () => {
  const chat = new QueryObserver(client, { queryKey, queryFn })
  const leave = chat.subscribe(() => {})
  await reply('one')
  const write = () => invalidateQueries(client, filters)
  const othersWrite = async () => {
    for (let count = 0; count < 5; count += 1) void invalidateUnlessBackingOff(client, queryKey)
    await vi.advanceTimersByTimeAsync(0)
  }
  await othersWrite()
  await refuse(20)
  await othersWrite()
  await write()
  await vi.advanceTimersByTimeAsync(19_000)
  expect(reads).toBe(2)
  await vi.advanceTimersByTimeAsync(3000)
  expect(reads).toBe(3)

  // The server names no pause: what the viewer writes needn't wait.
  await refuse()
  await othersWrite()
  expect(reads).toBe(3)
  void write()
  expect(reads).toBe(4)
  await refuse()

  // Nobody looks at the page.
  focusManager.setFocused(false)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(reads).toBe(4)
  focusManager.setFocused(true)
  await vi.advanceTimersByTimeAsync(2000)
  expect(reads).toBe(5)
  await reply('two')
  expect(chat.getCurrentResult()).toMatchObject({ data: 'two', error: null })
  await vi.advanceTimersByTimeAsync(60_000)
  expect(reads).toBe(5)
  leave()
})

test('each failure in a row doubles the pause, and after a reply it is short again', async () => {
  const leave = new QueryObserver(client, { queryKey, queryFn }).subscribe(() => {})
  await reply('one')
  for (const pause of [2000, 4000, 8000, 2000]) {
    if (pause === 2000) void invalidateQueries(client, filters)
    const before = reads
    await refuse()
    await vi.advanceTimersByTimeAsync(pause - 1)
    expect(reads).toBe(before)
    await vi.advanceTimersByTimeAsync(1001)
    expect(reads).toBe(before + 1)
    if (pause === 8000) await reply('two')
  }
  leave()
})

test('what changes while the first read is refused is seen after the pause', async () => {
  const chat = new QueryObserver(client, { queryKey, queryFn })
  const leave = chat.subscribe(() => {})
  await refuse(20)
  void invalidateUnlessBackingOff(client, queryKey)
  expect(reads).toBe(1)
  await vi.advanceTimersByTimeAsync(22_000)
  await reply('one')
  expect(chat.getCurrentResult().data).toBe('one')
  leave()
})

test('a next page that couldn’t be read is left to its button', async () => {
  const pages = new InfiniteQueryObserver(client, {
    queryKey,
    queryFn,
    initialPageParam: 0,
    getNextPageParam: (_page, all) => all.length,
  })
  const leave = pages.subscribe(() => {})
  await reply('new')
  void pages.fetchNextPage()
  await refuse()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(reads).toBe(2)
  expect(pages.getCurrentResult()).toMatchObject({ isFetchNextPageError: true })
  leave()
})
