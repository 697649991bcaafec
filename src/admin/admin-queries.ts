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

/** How often shared lists are refetched while they are shown. */
export const adminRefetchIntervalMs = 30_000

export function requireAdminResponse<Data>(response: unknown, check: Check<Data>): Data {
  return requireValid(response, check, 'Некорректный ответ административного API')
}

/**
 * Keeps an error until a request succeeds. The cache clears it at each retry, and the section's alert would flicker.
 */
function useStickyError<Query extends { error: Error | null; isPending: boolean }>(
  query: Query & { errorUpdatedAt: number },
): Query {
  const [stickyError, setStickyError] = useState<Error | null>(null)
  if (query.error && query.error !== stickyError) setStickyError(query.error)
  if (!stickyError || !query.isPending || query.errorUpdatedAt === 0) return query
  return { ...query, status: 'error', error: stickyError, isError: true, isPending: false }
}

/** Runs only for administrators. The key contains the viewer, so that no other account sees the response. */
export function useAdminQuery<Data>(options: (viewer: SessionScope) => UseQueryOptions<Data>) {
  const { viewer, available } = useAdminAccess()
  const queryOptions = options(viewer)
  return useStickyError(
    useQuery({ ...queryOptions, enabled: available && queryOptions.enabled !== false }),
  )
}

/** For records that are edited: a stale version would only be noticed on saving, when the work is lost. */
export const refetchOnOpen = { gcTime: 0 }

interface AdminPages<Page> {
  queryKey: QueryKey
  /** Fetches the page after a cursor. The first page comes after 0. */
  fetchAfter: (cursor: number, signal: AbortSignal) => Promise<Page>
  /** Null on the last page. */
  nextCursor: (page: Page) => number | null
}

/** An infinite query that refetches at intervals. `PagedList` renders it. */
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
  return useStickyError(query)
}
