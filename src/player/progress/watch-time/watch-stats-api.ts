/*
 * Fetches a user's watch statistics and offers them to components as a query. The hook passes its
 * username to the fetch function, which checks the response, so a malformed one becomes the
 * query's error and not its data.
 */
import { useQuery } from '@tanstack/react-query'
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { withoutCache } from '@/shared/api/http/request-options'
import { userPath } from '@/shared/api/http/social-paths'
import { watchStatsKeys } from '@/shared/api/queries/query-keys'
import { isWatchStats, type WatchStats } from '@/shared/contracts/watch-stats.contract'
import { sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { requireContract } from './contract-error'

/** How long a viewer's statistics and level stay fresh. */
export const watchStatsRefreshMs = 60_000

export async function fetchWatchStats(
  username: string,
  options?: ApiRequestOptions,
): Promise<WatchStats> {
  const response = await apiClient.get(`${userPath(username)}/watch-stats`, withoutCache(options))
  return requireContract(response, isWatchStats, 'Некорректная статистика просмотра')
}

export function useWatchStats(username: string) {
  const session = useAuthSession()
  // The session is part of the key, so viewers with different scopes don't share an entry. Within
  // 60 seconds a remount reuses the data; `staleTime` alone starts no polling.
  return useQuery({
    queryKey: watchStatsKeys.profile(username, sessionScopeKey(session)),
    queryFn: ({ signal }) => fetchWatchStats(username, { signal }),
    staleTime: watchStatsRefreshMs,
  })
}
