import { InfiniteQueryObserver, QueryClient, QueryObserver } from '@tanstack/react-query'
import { expect, test, vi } from 'vitest'
import type { AuthSessionState } from '@/shared/session/session-scope'
import { cursorPagesQuery } from './cursor-pages'
import { refreshItem, withAllPages } from './refresh-item'

test('of a long list only the page with the changed item is read again', async () => {
  const client = new QueryClient()
  const loadPage = vi.fn(async (cursor: string | null) => {
    const id = cursor === null ? 'a' : cursor === 'a' ? 'b' : 'c'
    return { items: [{ id }], next_cursor: id === 'c' ? null : id }
  })
  const anna = { status: 'authenticated', user: { id: 'anna' } } as AuthSessionState
  const options = cursorPagesQuery(anna, { keyFor: () => ['posts', 'feed'], loadPage })
  const list = new InfiniteQueryObserver(client, options)
  const leave = list.subscribe(() => {})
  await vi.waitFor(() => expect(list.getCurrentResult().isSuccess).toBe(true))
  await list.fetchNextPage()
  await list.fetchNextPage()
  const cursors = () => loadPage.mock.calls.map(([cursor]) => cursor)
  expect(cursors()).toEqual([null, 'a', 'b'])

  await refreshItem(client, ['posts'], 'b')
  expect(cursors().slice(3)).toEqual(['a'])
  expect(list.getCurrentResult().data?.pages).toHaveLength(3)
  // What has only grown old is read when the list is opened again.
  expect(client.getQueryState(['posts', 'feed'])?.isInvalidated).toBe(true)
  await list.refetch()
  expect(cursors().slice(4)).toEqual([null, 'a', 'b'])
  leave()
})

test('what changes more than one item has everything read again meanwhile', async () => {
  const client = new QueryClient()
  const loadPage = vi.fn(async () => ({ items: [{ id: 'comment' }], next_cursor: null }))
  const anna = { status: 'authenticated', user: { id: 'anna' } } as AuthSessionState
  const options = cursorPagesQuery(anna, { keyFor: () => ['posts', 'comments'], loadPage })
  const leave = new InfiniteQueryObserver(client, options).subscribe(() => {})
  await vi.waitFor(() => expect(loadPage).toHaveBeenCalledOnce())

  // The post itself is slow to arrive.
  let answer = (_post: object) => {}
  const readPost = vi.fn(
    () =>
      new Promise<object>((resolve) => {
        answer = resolve
      }),
  )
  const leavePost = new QueryObserver(client, {
    queryKey: ['posts', 'one'],
    queryFn: readPost,
    initialData: {},
    staleTime: Infinity,
  }).subscribe(() => {})
  const liked = refreshItem(client, ['posts'], 'post')
  await vi.waitFor(() => expect(readPost).toHaveBeenCalled())
  expect(loadPage).toHaveBeenCalledOnce()

  await withAllPages(() => client.invalidateQueries({ queryKey: ['posts', 'comments'] }))
  expect(loadPage).toHaveBeenCalledTimes(2)
  answer({})
  await liked
  leave()
  leavePost()
})
