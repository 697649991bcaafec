/*
 * Asks the server whether a yearly review is on offer and validates the answer, so callers get
 * either a well-formed season or a query error.
 */
import { useQuery } from '@tanstack/react-query'
import { apiClient } from '@/shared/api/http/api-client'
import { withoutCache } from '@/shared/api/http/request-options'
import { watchStatsKeys } from '@/shared/api/queries/query-keys'
import { requireValid } from '@/shared/contracts/require-valid'
import { isWrappedSeasonResponse } from '@/shared/contracts/wrapped.contract'

/** Always refetched, so that no link points to a season that is over. */
export function useWrappedSeason() {
  return useQuery({
    queryKey: watchStatsKeys.wrappedSeason,
    // Passing the signal on lets the query cancel a request that is no longer needed.
    queryFn: async ({ signal }) =>
      requireValid(
        await apiClient.get('/wrapped/season', withoutCache({ signal })),
        isWrappedSeasonResponse,
        'Некорректная доступность итогов года',
      ),
    staleTime: 0,
    refetchOnMount: 'always',
    refetchOnWindowFocus: 'always',
  })
}
