import { InfiniteQueryObserver, QueryClient } from '@tanstack/react-query'
import { expect, test, vi } from 'vitest'
import { socialListQuery } from './social-graph-api'

test('nobody falls off the end of a list for those who have come to its top', async () => {
  let people = Array.from({ length: 90 }, (_, index) => index)
  const query = socialListQuery(['followers'], async ({ offset = 0, limit }) => ({
    items: people.slice(offset, offset + (limit ?? 0)),
    total: people.length,
  }))
  const list = new InfiniteQueryObserver(new QueryClient(), query)
  const leave = list.subscribe(() => {})
  await vi.waitFor(() => expect(list.getCurrentResult().isSuccess).toBe(true))
  await list.fetchNextPage()
  const shown = () => list.getCurrentResult().data?.pages.flatMap(({ items }) => items)
  expect(shown()).toEqual(people.slice(0, 40))
  for (const length of [43, 46]) {
    people = [-length, -length - 0.1, -length - 0.2, ...people]
    await list.refetch()
    expect(shown()).toEqual(people.slice(0, length))
  }
  leave()
})
