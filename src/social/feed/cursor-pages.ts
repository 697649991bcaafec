import {
  type InfiniteData,
  infiniteQueryOptions,
  type QueryKey,
  useInfiniteQuery,
  useQueryClient,
} from '@tanstack/react-query'
import { ApiProtocolError } from '@/shared/api/errors'
import { validateFeedPageRequest } from '@/shared/contracts/posts.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { feedPaging } from '@/shared/contracts/tables/posts'
import {
  type AuthSessionState,
  knowsViewer,
  type SessionScope,
  sessionScopeKey,
} from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { unchangedPage } from './refresh-item'

interface CursorPage {
  items: readonly { id: string }[]
  next_cursor: string | null
}

interface CursorPagesOptions<Page extends CursorPage> {
  keyFor: (viewer: SessionScope) => QueryKey
  /** Guests have no such list. */
  isPersonal?: boolean
  /** The first page has no cursor. */
  loadPage: (cursor: string | null, signal: AbortSignal) => Promise<Page>
}

/** An endless list, page by page: each request names the last item that the page before it has shown. */
export function cursorPagesQuery<Page extends CursorPage>(
  session: AuthSessionState,
  { keyFor, isPersonal = false, loadPage }: CursorPagesOptions<Page>,
) {
  return infiniteQueryOptions({
    queryKey: keyFor(sessionScopeKey(session)),
    enabled: isPersonal ? session.status === 'authenticated' : knowsViewer(session),
    initialPageParam: null as string | null,
    queryFn: async ({ client, queryKey, pageParam, signal }) =>
      unchangedPage<Page>(client, queryKey, pageParam) ??
      (await loadAsFarAsKnown(
        async (cursor) => requireAdvance(await loadPage(cursor, signal), cursor),
        pageParam,
        client.getQueryData<InfiniteData<Page>>(queryKey),
      )),
    getNextPageParam: ({ next_cursor }) => next_cursor,
  })
}

export function useCursorPages<Page extends CursorPage>(options: CursorPagesOptions<Page>) {
  const queryClient = useQueryClient()
  const pages = cursorPagesQuery(useAuthSession(), options)
  const { queryKey } = pages
  return {
    query: useInfiniteQuery(pages),
    beginAnew: () => void queryClient.resetQueries({ queryKey, exact: true }),
  }
}

/** A cursor that stays where it was would load the same page for ever. */
export function requireAdvance<Page extends CursorPage>(page: Page, cursor: string | null): Page {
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

/** How many pages of new items are read above what is known. */
const newPages = 5

/** New items stand above those that the viewer reads, which must not fall off the list's end for them. */
async function loadAsFarAsKnown<Page extends CursorPage>(
  load: (cursor: string | null) => Promise<Page>,
  cursor: string | null,
  known: InfiniteData<Page> | undefined,
): Promise<Page> {
  let page = await load(cursor)
  const last = cursor === null ? known?.pages[0]?.items.at(-1)?.id : undefined
  if (last === undefined) return page
  const holdsLast = () => page.items.some(({ id }) => id === last)
  for (let more = 0; more < newPages && page.next_cursor !== null && !holdsLast(); more += 1) {
    const next = await load(page.next_cursor)
    page = { ...next, items: [...page.items, ...next.items] }
  }
  return page
}
