/*
 * Tests how invalidations, running fetches and rate limit retries interact, with real React Query
 * observers on fake timers. `queryFn` counts its calls in `fetches` and leaves its resolver in
 * `pending`, where `respond` takes the oldest one, so each test decides when a fetch ends. A test
 * that drops a resolver with `pending.shift()` does so to keep `respond` in step with the fetch
 * that still matters.
 */
import {
  environmentManager,
  focusManager,
  InfiniteQueryObserver,
  notifyManager,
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
/** Resolve the running fetches, the oldest first. */
let pending: ((response: string | Promise<string>) => void)[]
let fetches: number
/**
 * Reading `signal` has an effect of its own: React Query then cancels the fetch when its last
 * observer leaves, which the unmount test needs.
 */
const queryFn = ({ signal }: { signal: AbortSignal }) => {
  fetches += 1
  return new Promise<string>((resolve, reject) => {
    pending.push(resolve)
    signal.addEventListener('abort', () => reject(signal.reason))
  })
}
/**
 * Advancing by 0 ms lets promise callbacks and timers that are due run, so the query's state is
 * settled when this returns.
 */
async function respond(text: string | Promise<string>): Promise<void> {
  pending.shift()?.(text)
  await vi.advanceTimersByTimeAsync(0)
}
/**
 * Resolving a fetch with a rejected promise makes the fetch fail.
 */
const rejectWith429 = (retryAfterSeconds?: number) =>
  respond(Promise.reject(new AppError('RATE_LIMITED', 'later', 429, retryAfterSeconds)))

beforeEach(() => {
  vi.useFakeTimers()
  // React Query sets no timers on the server.
  environmentManager.setIsServer(() => false)
  client = createQueryClient()
  client.mount()
  pending = []
  fetches = 0
})
afterEach(() => {
  // Removes the override that the rate limit test sets, so the focus state doesn't leak into the
  // next test.
  focusManager.setFocused(undefined)
  client.unmount()
  client.clear()
  vi.useRealTimers()
})

test('changes during a fetch cause one refetch after it', async () => {
  const chat = new QueryObserver(client, { queryKey, queryFn })
  const unsubscribe = chat.subscribe(() => {})
  await respond('one')
  const settled = vi.fn()
  for (let change = 0; change < 5; change += 1)
    void invalidateQueries(client, filters).then(settled)
  // The first of the five changes finds the query idle and starts fetch 2. The other four share
  // the single refetch that follows it, fetch 3.
  expect(fetches).toBe(2)
  await respond('two')
  // Shown although fetch 3 is already running: a response isn't thrown away because of later
  // changes.
  expect(chat.getCurrentResult().data).toBe('two')
  expect(fetches).toBe(3)
  // The fetch that has just started may miss this change.
  void invalidateQueries(client, filters).then(settled)
  await respond('three')
  expect(fetches).toBe(4)
  await respond('four')
  expect(chat.getCurrentResult()).toMatchObject({ data: 'four', isFetching: false })
  expect(fetches).toBe(4)
  // Five from the loop and one from the later change: those that shared a refetch end as well.
  expect(settled).toHaveBeenCalledTimes(6)
  unsubscribe()
})

test('an invalidation ends after components have received the new data', async () => {
  const received: unknown[] = []
  const chat = new QueryObserver(client, { queryKey, queryFn })
  // As `useQuery` subscribes.
  const unsubscribe = chat.subscribe(notifyManager.batchCalls(({ data }) => received.push(data)))
  await respond('one')
  // Reads the last received value at the moment the invalidation ends. 'one' would mean that it
  // ended too early.
  const ended = invalidateQueries(client, filters).then(() => received.at(-1))
  await respond('two')
  expect(await ended).toBe('two')
  unsubscribe()
})

test('a query that is unmounted during its fetch becomes stale', async () => {
  client.setQueryData(queryKey, 'one')
  const unsubscribe = new QueryObserver(client, { queryKey, queryFn }).subscribe(() => {})
  void invalidateQueries(client, filters)
  unsubscribe()
  await vi.advanceTimersByTimeAsync(0)
  // The default `refetchType`, 'active', leaves out queries without observers, so this one is
  // marked and not fetched again.
  expect(client.getQueryState(queryKey)).toMatchObject({ data: 'one', isInvalidated: true })
  expect(fetches).toBe(1)
})

test('the refetch waits for a next page that replaced the running fetch', async () => {
  const pages = new InfiniteQueryObserver(client, {
    queryKey,
    queryFn,
    initialPageParam: 0,
    // The next parameter is the number of loaded pages, so there is always a next page.
    getNextPageParam: (_page, all) => all.length,
  })
  const unsubscribe = pages.subscribe(() => {})
  await respond('new')
  void invalidateQueries(client, filters)
  void invalidateQueries(client, filters)
  void pages.fetchNextPage()
  // `fetchNextPage` has cancelled the first refetch and started a fetch of its own, so the oldest
  // resolver no longer leads anywhere.
  pending.shift()
  await respond('old')
  expect(pages.getCurrentResult().data?.pages).toEqual(['new', 'old'])
  // Refetching an infinite query loads its pages one after another: two pages take two responses.
  await respond('newer')
  await respond('old')
  expect(pages.getCurrentResult().data?.pages).toEqual(['newer', 'old'])
  unsubscribe()
})

test('a fetch without a response is cancelled after 30 seconds', async () => {
  const chat = new QueryObserver(client, { queryKey, queryFn })
  const unsubscribe = chat.subscribe(() => {})
  void invalidateQueries(client, filters)
  // Without its resolver the first fetch never ends by itself. The timeout cancels it, and the
  // refetch then adds the resolver that `respond` uses.
  pending.shift()
  await vi.advanceTimersByTimeAsync(30_000)
  await respond('one')
  expect(chat.getCurrentResult().data).toBe('one')
  unsubscribe()
})

test('a rate limited query is retried after its delay, which changes by others don’t shorten', async () => {
  const chat = new QueryObserver(client, { queryKey, queryFn })
  const unsubscribe = chat.subscribe(() => {})
  await respond('one')
  const changeOwn = () => invalidateQueries(client, filters)
  const changeByOthers = async () => {
    for (let count = 0; count < 5; count += 1) void invalidateUnlessBackingOff(client, queryKey)
    await vi.advanceTimersByTimeAsync(0)
  }
  await changeByOthers()
  // Fetch 2 fails while the follow-up for the other four changes still waits. That follow-up must
  // give up too, or `fetches` would reach 3 at once.
  await rejectWith429(20)
  await changeByOthers()
  // The 429 named 20 seconds, so even the viewer's own change starts nothing. The checks at 19 and
  // 22 seconds enclose the retry.
  void changeOwn()
  await vi.advanceTimersByTimeAsync(19_000)
  expect(fetches).toBe(2)
  await vi.advanceTimersByTimeAsync(3000)
  expect(fetches).toBe(3)

  // Without a retry_after_seconds, the viewer's own changes don't wait for the backoff.
  await rejectWith429()
  await changeByOthers()
  expect(fetches).toBe(3)
  void changeOwn()
  expect(fetches).toBe(4)
  await rejectWith429()

  // There are no retries while the page is hidden.
  focusManager.setFocused(false)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(fetches).toBe(4)
  focusManager.setFocused(true)
  await vi.advanceTimersByTimeAsync(2000)
  expect(fetches).toBe(5)
  await respond('two')
  expect(chat.getCurrentResult()).toMatchObject({ data: 'two', error: null })
  // After a success the retries stop: another minute adds no fetch.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(fetches).toBe(5)
  unsubscribe()
})

test('the backoff doubles with each failure, and starts over after a success', async () => {
  const unsubscribe = new QueryObserver(client, { queryKey, queryFn }).subscribe(() => {})
  await respond('one')
  for (const delay of [2000, 4000, 8000, 2000]) {
    // Only the rounds of 2000 begin with an idle query. The other two fail the retry that the
    // round before has started.
    if (delay === 2000) void invalidateQueries(client, filters)
    const before = fetches
    await rejectWith429()
    await vi.advanceTimersByTimeAsync(delay - 1)
    expect(fetches).toBe(before)
    // The retry may come up to a second late: in the round of 4000 the checks are at 3999 and 5000
    // ms.
    await vi.advanceTimersByTimeAsync(1001)
    expect(fetches).toBe(before + 1)
    if (delay === 8000) await respond('two')
  }
  unsubscribe()
})

test('a change before the first successful fetch is shown after the retry', async () => {
  const chat = new QueryObserver(client, { queryKey, queryFn })
  const unsubscribe = chat.subscribe(() => {})
  await rejectWith429(20)
  // Skipped, as the query is backing off. The retry brings the changed data anyway.
  void invalidateUnlessBackingOff(client, queryKey)
  expect(fetches).toBe(1)
  await vi.advanceTimersByTimeAsync(22_000)
  await respond('one')
  expect(chat.getCurrentResult().data).toBe('one')
  unsubscribe()
})

test('a failed next page isn’t retried automatically', async () => {
  const pages = new InfiniteQueryObserver(client, {
    queryKey,
    queryFn,
    initialPageParam: 0,
    getNextPageParam: (_page, all) => all.length,
  })
  const unsubscribe = pages.subscribe(() => {})
  await respond('new')
  void pages.fetchNextPage()
  await rejectWith429()
  await vi.advanceTimersByTimeAsync(60_000)
  // The first page and the failed second one: a minute later there is still no third fetch.
  expect(fetches).toBe(2)
  expect(pages.getCurrentResult()).toMatchObject({ isFetchNextPageError: true })
  unsubscribe()
})
