/*
 * Checks, with a faked API and a real query cache, when a change to custom lists counts as
 * finished and which sessions may send which reads. Each test starts with a new QueryClient and an
 * API that answers with an empty array. Subscribed observers take the place of mounted components
 * and start the fetches.
 */
import { QueryClient, QueryClientProvider, QueryObserver } from '@tanstack/react-query'
import { act, createElement } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { invalidateCustomLists } from '@/shared/api/queries/invalidation-rules'
import type { AuthSessionState } from '@/shared/session/session-scope'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { fakeApi } from '../../../tests/support/unit/fake-api'
import { renderHook } from '../../../tests/support/unit/render-hook'
import {
  createCustomList,
  customListMembershipQuery,
  customListQuery,
  myCustomListsQuery,
} from './custom-list-api'

const id = '0b0e6f5e-0000-0000-0000-00000000000a'
const viewer = { status: 'authenticated', user: { id } } as AuthSessionState
const guest: AuthSessionState = { status: 'guest', user: null }
const loading: AuthSessionState = { status: 'loading', user: null }

const api = fakeApi()
let cache: QueryClient
beforeEach(() => {
  // An empty array is a valid reply for the viewer's lists but not for a creation, which is how
  // the first test makes its change fail.
  api.answer([])
  // Without retries a failed read settles at once and adds no further calls to the count.
  cache = new QueryClient({ defaultOptions: { queries: { retry: false } } })
})
afterEach(() => {
  cache.clear()
})

test('a change is pending until the lists have been refetched, even if it fails', async () => {
  const observer = new QueryObserver(cache, myCustomListsQuery(viewer))
  // The subscription keeps the query active. By default an invalidation refetches active queries
  // and merely marks the others as stale.
  const unsubscribe = observer.subscribe(() => {})
  await vi.waitFor(() => expect(observer.getCurrentResult().data).toEqual([]))

  const options = { refresh: invalidateCustomLists, showsError: true }
  const { result, unmount } = await renderHook(
    (scope: string) => useScopedOperation(scope, options),
    id,
    (host) => createElement(QueryClientProvider, { client: cache }, host),
  )
  const create = (signal: AbortSignal) => createCustomList({ name: 'Зима' }, { signal })
  expect(await act(() => result().run(create))).toBe(false)
  expect(String(result().error)).toContain('Некорректный результат')
  const fetchLists = 'GET /customlists'
  // The first read fills the observer, the POST gets its invalid reply, and the second read is the
  // refresh that follows in spite of the failure.
  expect(api.calls.map(({ request }) => request)).toEqual([
    fetchLists,
    'POST /customlists',
    fetchLists,
  ])
  // Checked as soon as run has resolved, so the refetch must have ended before that.
  expect(observer.getCurrentResult().isFetching).toBe(false)
  await unmount()
  unsubscribe()
})

// The number is how many of the five queries below send a request. The viewer sends three: the
// lists, the membership of title 5 and the one list. A guest sends just the last of these. The
// queries with null and undefined stay silent for each session.
test.each([
  ['a viewer', viewer, 3],
  ['a guest', guest, 1],
  ['a session that is still loading', loading, 0],
])('%s only sends the allowed requests', async (_name, session, requests) => {
  const queries = [
    new QueryObserver(cache, myCustomListsQuery(session)),
    new QueryObserver(cache, customListMembershipQuery(session, 5)),
    new QueryObserver(cache, customListQuery(session, id)),
    new QueryObserver(cache, customListMembershipQuery(session, null)),
    new QueryObserver(cache, customListQuery(session, undefined)),
  ]
  const unsubscribe = queries.map((query) => query.subscribe(() => {}))
  await vi.waitFor(() => expect(cache.isFetching()).toBe(0))
  expect(api.calls).toHaveLength(requests)
  for (const stop of unsubscribe) stop()
})
