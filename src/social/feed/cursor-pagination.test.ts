/*
 * Tests cursor checks and feed query strings directly, then runs a real query client against a
 * list held in memory. That last test is one sequence: each step changes the posts, refetches and
 * compares what is shown, so later numbers depend on the earlier steps.
 */
import { InfiniteQueryObserver, QueryClient } from '@tanstack/react-query'
import { expect, test, vi } from 'vitest'
import { ApiProtocolError } from '@/shared/api/errors/api-errors'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import type { AuthSessionState } from '@/shared/session/session-scope'
import { assertCursorAdvances, cursorPagesQuery, feedPageQuery } from './cursor-pagination'

const [first, second] = [
  '0b0e6f5e-0000-4000-8000-000000000001',
  '0b0e6f5e-0000-4000-8000-000000000002',
]
/**
 * The last item's id is the only cursor this page may carry.
 */
const items = [{ id: first }, { id: second }]

test('the next cursor must be the last item of the page', () => {
  const complete = { items: [], next_cursor: null }
  expect(assertCursorAdvances(complete, null)).toBe(complete)
  const page = { items, next_cursor: second }
  expect(assertCursorAdvances(page, first)).toBe(page)

  const invalid = [
    { page: { items, next_cursor: first }, cursor: null },
    { page: { items: [], next_cursor: first }, cursor: null },
    { page, cursor: second },
  ]
  for (const { page: invalidPage, cursor } of invalid) {
    expect(() => assertCursorAdvances(invalidPage, cursor)).toThrow(ApiProtocolError)
  }
})

test('feed requests have a page size and a cursor', () => {
  expect(feedPageQuery(null)).toBe('?limit=30')
  expect(feedPageQuery(first)).toBe(`?limit=30&after_id=${first}`)
  expect(() => feedPageQuery('last')).toThrow('Некорректные параметры ленты')
})

test('a refetch keeps all loaded items and adds the new ones', async () => {
  const client = new QueryClient()
  const anna = { status: 'authenticated', user: { id: 'anna' } } as AuthSessionState
  let posts = Array.from({ length: 12 }, (_, index) => ({ id: `old ${index}` }))
  const addPosts = (count: number) => {
    // New posts go in front, as in a list with the newest first.
    posts = [...Array.from({ length: count }, () => ({ id: crypto.randomUUID() })), ...posts]
  }
  const loadPage = vi.fn(async (cursor: string | null) => {
    // Without a cursor findIndex gives -1, so the page starts at 0; otherwise it starts just after
    // the cursor's item.
    const start = posts.findIndex(({ id }) => id === cursor) + 1
    const items = posts.slice(start, start + 3)
    return { items, next_cursor: start + 3 < posts.length ? (items.at(-1)?.id ?? null) : null }
  })
  const list = new InfiniteQueryObserver(
    client,
    cursorPagesQuery(anna, { keyFor: () => ['posts'], loadPage }),
  )
  // An observer fetches only while something is subscribed to it.
  const unsubscribe = list.subscribe(() => {})
  await vi.waitFor(() => expect(list.getCurrentResult().isSuccess).toBe(true))
  await list.fetchNextPage()
  const shown = () => list.getCurrentResult().data?.pages.flatMap(({ items }) => items)
  const refetch = async () => {
    // Forgets earlier calls, so the counts below cover a single refetch.
    loadPage.mockClear()
    await invalidateQueries(client, { queryKey: ['posts'] })
  }
  expect(shown()).toEqual(posts.slice(0, 6))

  addPosts(1)
  await refetch()
  // The first page grows to 4, one new item and its 3 old ones, and the second page adds 3.
  expect(shown()).toEqual(posts.slice(0, 7))
  addPosts(7)
  await refetch()
  // The first page is now 7 new items plus the 4 it held, so 11, and the second again adds 3.
  expect(shown()).toEqual(posts.slice(0, 14))

  // The last item of the first page has been deleted.
  posts = posts.filter(({ id }) => id !== 'old 2')
  await refetch()
  expect(shown()).toEqual(posts.slice(0, 14))
  // Four loads of 3 give 12 items, cut to the 11 that the first page had; the fifth load is the
  // second page.
  expect(loadPage).toHaveBeenCalledTimes(5)

  // With too many new items the list starts over, so that it loads quickly.
  addPosts(700)
  await refetch()
  // No known item turns up within the limit of 90, so both pages go back to 3 items. That takes 30
  // loads for the search and one for the second page, 93 items in all.
  expect(shown()).toEqual(posts.slice(0, 6))
  expect(loadPage.mock.calls.length * 3).toBeLessThan(100)
  unsubscribe()
})
