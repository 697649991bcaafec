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
  /** Guests have no such list. */
  isPersonal?: boolean
  /** The first page has no cursor. */
  loadPage: LoadPage<Page>
}

type LoadPage<Page> = (cursor: string | null, signal: AbortSignal) => Promise<Page>

/** What a list's query tells those who read only one of its pages. */
export type CursorPagesMeta = { loadPage: LoadPage<CursorPage> }

/** An endless list, page by page: each request names the last item that the page before it has shown. */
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
      const known = client.getQueryData<InfiniteData<Page>>(queryKey)?.pages[0]
      const isAgain = pageParam === null && known && known.items.length > 0
      return isAgain ? loadFirstPageAgain(load, known) : load(pageParam)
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
  useLengthBefore(query, queryKey)
  return {
    query,
    reset: () => void queryClient.resetQueries({ queryKey, exact: true }),
  }
}

/** A list that is read anew on the way back, say because the document was, gets as long as the viewer has left it. */
function useLengthBefore(
  query: UseInfiniteQueryResult<InfiniteData<CursorPage>>,
  queryKey: QueryKey,
): void {
  const { data, hasNextPage, isFetching, isError, fetchNextPage } = query
  const queryClient = useQueryClient()
  const { key } = useLocation()
  const name = JSON.stringify(queryKey)
  const length = data?.pages.flatMap(({ items }) => items).length
  const loadOn = useEffectEvent(async () => {
    const { isFetchNextPageError } = await fetchNextPage()
    if (!isFetchNextPageError) return
    // Nobody has asked for that page yet: what has come stays, and the button offers the rest.
    setHistoryState(key, name, length)
    queryClient.setQueryData(queryKey, (known: unknown) => known)
  })
  useEffect(() => {
    if (length === undefined || isFetching || isError) return
    const before = getHistoryState<number>(key, name) ?? 0
    if (length < before && hasNextPage) void loadOn()
    else setHistoryState(key, name, length)
  }, [key, name, length, isFetching, isError, hasNextPage])
}

/** A cursor that stays where it was would load the same page for ever. */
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

/** Who has missed more than this finds the beginning of the list, not their place in it: the news don't wait for long. */
const mostNewItems = 3 * feedPaging.feedPageSize

/**
 * New items make the first page longer: what the viewer reads further down must not fall off the end of the list
 * for them.
 */
async function loadFirstPageAgain<Page extends CursorPage>(
  load: (cursor: string | null) => Promise<Page>,
  known: Page,
): Promise<Page> {
  const first = await load(null)
  const knownIds = new Set(known.items.map(({ id }) => id))
  let { items, next_cursor: next } = first
  const lengthWithNew = () => {
    const newItems = items.findIndex(({ id }) => knownIds.has(id))
    return newItems < 0 ? null : newItems + known.items.length
  }
  while (next !== null && items.length < (lengthWithNew() ?? mostNewItems)) {
    const more = await load(next)
    items = [...items, ...more.items]
    next = more.next_cursor
  }
  const length = lengthWithNew()
  if (length === null || items === first.items) return first
  if (length < items.length) next = items[length - 1]?.id ?? null
  return { ...first, items: items.slice(0, length), next_cursor: next }
}
