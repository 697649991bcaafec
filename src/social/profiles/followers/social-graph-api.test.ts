/*
 * Runs a real infinite query against an in-memory list that grows between refetches.
 */
import { InfiniteQueryObserver, QueryClient } from '@tanstack/react-query'
import { expect, test, vi } from 'vitest'
import { socialListQuery } from './social-graph-api'

test('new users don’t push loaded ones off the end of the list', async () => {
  let users = Array.from({ length: 90 }, (_, index) => index)
  const query = socialListQuery(['followers'], async ({ offset = 0, limit }) => ({
    items: users.slice(offset, offset + (limit ?? 0)),
    total: users.length,
  }))
  const list = new InfiniteQueryObserver(new QueryClient(), query)
  // The observer starts its first fetch when it gets a subscriber.
  const unsubscribe = list.subscribe(() => {})
  await vi.waitFor(() => expect(list.getCurrentResult().isSuccess).toBe(true))
  await list.fetchNextPage()
  const shown = () => list.getCurrentResult().data?.pages.flatMap(({ items }) => items)
  expect(shown()).toEqual(users.slice(0, 40))
  // The first page grows from 20 users to 23 and then 26 while the second stays at 20, which gives
  // 43 and 46.
  for (const length of [43, 46]) {
    // Negative and fractional numbers keep the newcomers distinct from the users already there.
    users = [-length, -length - 0.1, -length - 0.2, ...users]
    await list.refetch()
    expect(shown()).toEqual(users.slice(0, length))
  }
  unsubscribe()
})
