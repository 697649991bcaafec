import {
  type InfiniteData,
  infiniteQueryOptions,
  type QueryKey,
  type UseInfiniteQueryResult,
  useInfiniteQuery,
  useQueryClient,
} from '@tanstack/react-query'
import { useEffect, useEffectEvent } from 'react'
import { useLocation } from 'react-router'
import { ApiProtocolError } from '@/shared/api/errors/api-errors'
import { validateFeedPageRequest } from '@/shared/contracts/posts.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { feedPaging } from '@/shared/contracts/tables/posts'
import {
  type AuthSessionState,
  isSessionKnown,
  type SessionScope,
  sessionScopeKey,
} from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { getHistoryState, setHistoryState } from '@/shared/ui/history-state'

interface CursorPage {
  items: readonly { id: string }[]
  next_cursor: string | null
}

interface CursorPagesOptions<Page extends CursorPage> {
  keyFor: (viewer: SessionScope) => QueryKey
  /** Only for signed-in users. */
  isPersonal?: boolean
  /** The first page has no cursor. */
  loadPage: LoadPage<Page>
}

type LoadPage<Page> = (cursor: string | null, signal: AbortSignal) => Promise<Page>

/** Lets `refreshItem` fetch a single page of the list. */
export type CursorPagesMeta = { loadPage: LoadPage<CursorPage> }

/** An infinite query with cursor pagination: the cursor is the id of the last item. */
export function cursorPagesQuery<Page extends CursorPage>(
  session: AuthSessionState,
  { keyFor, isPersonal = false, loadPage }: CursorPagesOptions<Page>,
) {
  return infiniteQueryOptions({
    queryKey: keyFor(sessionScopeKey(session)),
    enabled: isPersonal ? session.status === 'authenticated' : isSessionKnown(session),
    initialPageParam: null as string | null,
    queryFn: ({ client, queryKey, pageParam, signal }) => {
      const load = async (cursor: string | null) =>
        assertCursorAdvances(await loadPage(cursor, signal), cursor)
      const cached = client.getQueryData<InfiniteData<Page>>(queryKey)?.pages[0]
      const isRefetch = pageParam === null && cached && cached.items.length > 0
      return isRefetch ? refetchFirstPage(load, cached) : load(pageParam)
    },
    meta: { loadPage } satisfies CursorPagesMeta,
    getNextPageParam: ({ next_cursor }) => next_cursor,
  })
}

export function useCursorPages<Page extends CursorPage>(options: CursorPagesOptions<Page>) {
  const queryClient = useQueryClient()
  const pages = cursorPagesQuery(useAuthSession(), options)
  const { queryKey } = pages
  const query = useInfiniteQuery(pages)
  useRestoredLength(query, queryKey)
  return {
    query,
    reset: () => void queryClient.resetQueries({ queryKey, exact: true }),
  }
}

/** Scroll restoration: after back navigation, a list that is no longer cached loads as many items as before. */
function useRestoredLength(
  query: UseInfiniteQueryResult<InfiniteData<CursorPage>>,
  queryKey: QueryKey,
): void {
  const { data, hasNextPage, isFetching, isError, fetchNextPage } = query
  const queryClient = useQueryClient()
  const { key } = useLocation()
  const name = JSON.stringify(queryKey)
  const length = data?.pages.flatMap(({ items }) => items).length
  const loadMore = useEffectEvent(async () => {
    const { isFetchNextPageError } = await fetchNextPage()
    if (!isFetchNextPageError) return
    // The viewer hasn't asked for this page, so its error isn't shown. The list keeps its items and offers the "more"
    // button.
    setHistoryState(key, name, length)
    queryClient.setQueryData(queryKey, (cached: unknown) => cached)
  })
  useEffect(() => {
    if (length === undefined || isFetching || isError) return
    const savedLength = getHistoryState<number>(key, name) ?? 0
    if (length < savedLength && hasNextPage) void loadMore()
    else setHistoryState(key, name, length)
  }, [key, name, length, isFetching, isError, hasNextPage])
}

/** A cursor that doesn't advance would load the same page forever. */
export function assertCursorAdvances<Page extends CursorPage>(
  page: Page,
  cursor: string | null,
): Page {
  const { items, next_cursor: next } = page
  if (next !== null && (next !== items.at(-1)?.id || next === cursor)) {
    throw new ApiProtocolError(200, new TypeError('Page cursor must advance to its last item'))
  }
  return page
}

export function feedPageQuery(cursor: string | null): string {
  const limit = feedPaging.feedPageSize
  const request = { after_id: cursor, limit }
  requireValid(request, validateFeedPageRequest, 'Некорректные параметры ленты')
  const query = new URLSearchParams({ limit: String(limit) })
  if (cursor !== null) query.set('after_id', cursor)
  return `?${query}`
}

/**
 * With more new items than this, the list starts over instead of keeping the viewer's position: it must load quickly.
 */
const maxNewItems = 3 * feedPaging.feedPageSize

/**
 * Refetches the first page together with all new items, so that the items that the viewer has seen stay in the list.
 */
async function refetchFirstPage<Page extends CursorPage>(
  load: (cursor: string | null) => Promise<Page>,
  cached: Page,
): Promise<Page> {
  const first = await load(null)
  const knownIds = new Set(cached.items.map(({ id }) => id))
  let { items, next_cursor: next } = first
  const lengthWithNew = () => {
    const newItems = items.findIndex(({ id }) => knownIds.has(id))
    return newItems < 0 ? null : newItems + cached.items.length
  }
  while (next !== null && items.length < (lengthWithNew() ?? maxNewItems)) {
    const more = await load(next)
    items = [...items, ...more.items]
    next = more.next_cursor
  }
  const length = lengthWithNew()
  if (length === null || items === first.items) return first
  if (length < items.length) next = items[length - 1]?.id ?? null
  return { ...first, items: items.slice(0, length), next_cursor: next }
}
