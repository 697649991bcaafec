import {
  type InfiniteData,
  type QueryKey,
  type UseQueryOptions,
  useInfiniteQuery,
  useQuery,
} from '@tanstack/react-query'
import { useState } from 'react'
import type { Check } from '@/shared/contracts/check'
import { requireValid } from '@/shared/contracts/require-valid'
import type { SessionScope } from '@/shared/session/session-scope'
import { useAdminAccess } from './use-admin-access'

/** How often the lists that others change too are read again while they are shown, in milliseconds. */
export const adminRefetchIntervalMs = 30_000

export function requireAdminResponse<Reply>(reply: unknown, check: Check<Reply>): Reply {
  return requireValid(reply, check, 'Некорректный ответ административного API')
}

/**
 * A failure is over when something has been read. The cache forgets it as soon as it tries again, and the
 * section's alert would come and go.
 */
function useLastingFailure<Query extends { error: Error | null; isPending: boolean }>(
  query: Query & { errorUpdatedAt: number },
): Query {
  const [failure, setFailure] = useState<Error | null>(null)
  if (query.error && query.error !== failure) setFailure(query.error)
  if (!failure || !query.isPending || query.errorUpdatedAt === 0) return query
  return { ...query, status: 'error', error: failure, isError: true, isPending: false }
}

/** A read of the panel. It is only made for an administrator; its key names the viewer, so it answers no other. */
export function useAdminQuery<Data>(options: (viewer: SessionScope) => UseQueryOptions<Data>) {
  const { viewer, available } = useAdminAccess()
  const own = options(viewer)
  return useLastingFailure(useQuery({ ...own, enabled: available && own.enabled !== false }))
}

/**
 * For a record that is edited: it is read at each opening. What somebody else has saved since the last one would
 * otherwise be learnt of only when saving, and the work done until then be lost.
 */
export const refetchOnOpen = { gcTime: 0 }

interface AdminPages<Page> {
  queryKey: QueryKey
  /** Reads the page after a cursor; the first page comes after 0. */
  fetchAfter: (cursor: number, signal: AbortSignal) => Promise<Page>
  /** Null on the last page. */
  nextCursor: (page: Page) => number | null
}

/** A list of the panel that is read page by page, and again every half a minute. `PagedList` draws it. */
export function useAdminPages<Page>(options: (viewer: SessionScope) => AdminPages<Page>) {
  const { viewer, available } = useAdminAccess()
  const { queryKey, fetchAfter, nextCursor } = options(viewer)
  const query = useInfiniteQuery<Page, Error, InfiniteData<Page, number>, QueryKey, number>({
    queryKey,
    queryFn: ({ pageParam, signal }) => fetchAfter(pageParam, signal),
    initialPageParam: 0,
    getNextPageParam: nextCursor,
    refetchInterval: adminRefetchIntervalMs,
    enabled: available,
  })
  return useLastingFailure(query)
}
