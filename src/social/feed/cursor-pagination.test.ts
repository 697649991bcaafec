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
const items = [{ id: first }, { id: second }]

test('a page leads on from its last item, or ends the list', () => {
  const complete = { items: [], next_cursor: null }
  expect(assertCursorAdvances(complete, null)).toBe(complete)
  const page = { items, next_cursor: second }
  expect(assertCursorAdvances(page, first)).toBe(page)

  const standing = [
    { page: { items, next_cursor: first }, cursor: null },
    { page: { items: [], next_cursor: first }, cursor: null },
    { page, cursor: second },
  ]
  for (const { page: faulty, cursor } of standing) {
    expect(() => assertCursorAdvances(faulty, cursor)).toThrow(ApiProtocolError)
  }
})

test('a page of a feed is asked for by its size, then the last item shown', () => {
  expect(feedPageQuery(null)).toBe('?limit=30')
  expect(feedPageQuery(first)).toBe(`?limit=30&after_id=${first}`)
  expect(() => feedPageQuery('last')).toThrow('Некорректные параметры ленты')
})

test('a list that is read again reaches as far as before, whatever has come above it', async () => {
  const client = new QueryClient()
  const anna = { status: 'authenticated', user: { id: 'anna' } } as AuthSessionState
  let posts = Array.from({ length: 12 }, (_, index) => ({ id: `old ${index}` }))
  const write = (count: number) => {
    posts = [...Array.from({ length: count }, () => ({ id: crypto.randomUUID() })), ...posts]
  }
  const loadPage = vi.fn(async (cursor: string | null) => {
    const start = posts.findIndex(({ id }) => id === cursor) + 1
    const items = posts.slice(start, start + 3)
    return { items, next_cursor: start + 3 < posts.length ? (items.at(-1)?.id ?? null) : null }
  })
  const list = new InfiniteQueryObserver(
    client,
    cursorPagesQuery(anna, { keyFor: () => ['posts'], loadPage }),
  )
  const leave = list.subscribe(() => {})
  await vi.waitFor(() => expect(list.getCurrentResult().isSuccess).toBe(true))
  await list.fetchNextPage()
  const shown = () => list.getCurrentResult().data?.pages.flatMap(({ items }) => items)
  const readAgain = async () => {
    loadPage.mockClear()
    await invalidateQueries(client, { queryKey: ['posts'] })
  }
  expect(shown()).toEqual(posts.slice(0, 6))

  write(1)
  await readAgain()
  expect(shown()).toEqual(posts.slice(0, 7))
  write(7)
  await readAgain()
  expect(shown()).toEqual(posts.slice(0, 14))

  // The last one of the first page has gone.
  posts = posts.filter(({ id }) => id !== 'old 2')
  await readAgain()
  expect(shown()).toEqual(posts.slice(0, 14))
  expect(loadPage).toHaveBeenCalledTimes(5)

  // After a night away the news come soon, and the place has gone.
  write(700)
  await readAgain()
  expect(shown()).toEqual(posts.slice(0, 6))
  expect(loadPage.mock.calls.length * 3).toBeLessThan(100)
  leave()
})
