/*
 * Tests how long a collection stays visible and when the next one is requested, with fake timers
 * and a fake API. The server's time is part of each response, so the tests choose the time left by
 * varying the expiry and the server time. The countdown's splitting of milliseconds is checked at
 * the end.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, createElement } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { errorResponse, fakeApi } from '../../../tests/support/unit/fake-api'
import { renderHook } from '../../../tests/support/unit/render-hook'
import { splitRemainingTime } from './shop-rotation-countdown'
import { useShopCollection } from './use-shop-collection'

const second = 1000
const item = {
  id: '7d0f3c4e-0000-4000-8000-00000000000a',
  kind: 'frame',
  name: 'Лоза',
  url: '/a.png',
  rarity: 'common',
  price_coins: 120,
  appearance: null,
}
/**
 * `expires` is the seconds part of the expiry, and the server time is second zero, so `week('10')`
 * has ten seconds left. The default of 25 items passes validation, while 24 are rejected below.
 */
const week = (expires: string, items = Array.from({ length: 25 }, () => item)) => ({
  starts_at: '2026-03-02T00:00:00+03:00',
  expires_at: `2026-03-09T00:00:${expires}+03:00`,
  server_time: '2026-03-09T00:00:00+03:00',
  items,
})

const api = fakeApi()
const client = new QueryClient({ defaultOptions: { queries: { retry: false } } })
beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  client.clear()
  vi.useRealTimers()
})

/**
 * The asynchronous variant also lets promises settle between timers, which the fetches need.
 */
const advance = (time: number) => act(() => vi.advanceTimersByTimeAsync(time))

async function visit() {
  const hook = await renderHook(useShopCollection, undefined, (host) =>
    createElement(QueryClientProvider, { client }, host),
  )
  // Lets the first request finish. This millisecond also puts the later steps just past the whole
  // seconds at which items expire.
  await advance(1)
  // Strict mode fetches twice.
  api.calls.length = 0
  return () => hook.result().catalog?.expires_at
}

test('expired items disappear, and the next ones are fetched', async () => {
  api.answer(week('10'))
  const shown = await visit()
  // A jump of the system time must not expire the items.
  vi.setSystemTime('2031-01-01')
  await advance(9 * second)
  expect(shown()).toContain('00:10')

  // The server hasn't rotated the items yet, and will in five seconds.
  api.answer({ ...week('10'), server_time: '2026-03-09T00:00:05+03:00' })
  await advance(second)
  expect(shown()).toBeUndefined()
  api.answer(week('59'))
  await advance(4 * second)
  expect(shown()).toBeUndefined()
  // Four of the five seconds have passed, so the single call is the one made at the expiry.
  expect(api.calls).toHaveLength(1)
  await advance(second)
  expect(shown()).toContain('00:59')
  expect(api.calls).toHaveLength(2)
})

test('items stay until they expire, even if a refetch fails', async () => {
  api.answer(week('10'))
  const shown = await visit()
  api.answerBy(() => errorResponse('SERVICE_UNAVAILABLE', 503))
  // The failed refetch must neither remove the items early nor extend their ten seconds.
  void client.refetchQueries()
  await advance(second)
  expect(shown()).toContain('00:10')
  await advance(9 * second)
  expect(shown()).toBeUndefined()
})

test('items that arrive expired are neither shown nor refetched', async () => {
  api.answer(week('00'))
  const shown = await visit()
  // A minute without any call shows that an expired response doesn't start a loop of requests.
  await advance(60 * second)
  expect(shown()).toBeUndefined()
  expect(api.calls).toEqual([])
})

test.each([
  [
    'too few items',
    week(
      '10',
      Array.from({ length: 24 }, () => item),
    ),
  ],
  ['a free item', week('10', [...week('10').items.slice(1), { ...item, price_coins: 0 }])],
])('a response with %s is rejected', async (_name, response) => {
  api.answer(response)
  expect((await visit())()).toBeUndefined()
})

// One millisecond less than 90,061 seconds rounds up to 86,400 + 3,600 + 60 + 1, which is one of
// each unit.
test.each([
  [3 * second, [0, 0, 0, 3]],
  [90_061 * second - 1, [1, 1, 1, 1]],
  [-second, [0, 0, 0, 0]],
])('%d milliseconds are %j', (rest, parts) => {
  expect(Object.values(splitRemainingTime(rest))).toEqual(parts)
})
