import {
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
      requireAdvance(await loadPage(pageParam, signal), pageParam),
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
