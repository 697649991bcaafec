/*
 * Runs `refreshItem` against a real `QueryClient` and reads from the mock which cursors were
 * requested, and in what order. The list has three pages of one item each.
 */
import { InfiniteQueryObserver, QueryClient } from '@tanstack/react-query'
import { expect, test, vi } from 'vitest'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import type { AuthSessionState } from '@/shared/session/session-scope'
import { cursorPagesQuery } from './cursor-pagination'
import { refreshItem } from './refresh-item'

const anna = { status: 'authenticated', user: { id: 'anna' } } as AuthSessionState

test('only the list page with the changed item is refetched', async () => {
  const client = new QueryClient()
  // Cursor null gives 'a', 'a' gives 'b' and 'b' gives 'c', which ends the list. So the item 'b'
  // is on the page with the cursor 'a'.
  const loadPage = vi.fn(async (cursor: string | null) => {
    const id = cursor === null ? 'a' : cursor === 'a' ? 'b' : 'c'
    return { items: [{ id }], next_cursor: id === 'c' ? null : id }
  })
  const options = cursorPagesQuery(anna, { keyFor: () => ['posts', 'feed'], loadPage })
  const list = new InfiniteQueryObserver(client, options)
  // The subscription makes the query active; `refreshItem` refetches only active ones.
  const unsubscribe = list.subscribe(() => {})
  await vi.waitFor(() => expect(list.getCurrentResult().isSuccess).toBe(true))
  await list.fetchNextPage()
  await list.fetchNextPage()
  const cursors = () => loadPage.mock.calls.map(([cursor]) => cursor)
  expect(cursors()).toEqual([null, 'a', 'b'])

  await refreshItem(client, ['posts'], 'b')
  expect(cursors().slice(3)).toEqual(['a'])
  expect(list.getCurrentResult().data?.pages).toHaveLength(3)
  // Other pages are only stale, and refetched when the list is opened again.
  expect(client.getQueryState(['posts', 'feed'])?.isInvalidated).toBe(true)

  // A full refetch during the item's refetch replaces it.
  const liked = refreshItem(client, ['posts'], 'b')
  // `liked` isn't awaited yet, so its request for 'a' is still running when all three pages are
  // requested anew.
  await invalidateQueries(client, { queryKey: ['posts'] })
  expect(cursors().slice(4)).toEqual(['a', null, 'a', 'b'])
  // The replaced refresh must still resolve, not reject.
  await liked
  unsubscribe()
})
