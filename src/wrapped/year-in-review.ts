import { skipToken, useQuery } from '@tanstack/react-query'
import { freshCall } from '@/shared/api/call-options'
import { type ApiRequestOptions, apiClient } from '@/shared/api/client'
import { watchStatsKeys } from '@/shared/api/query-keys'
import { requireValid } from '@/shared/contracts/require-valid'
import {
  isYearInReviewResponse,
  type YearInReviewResponse,
} from '@/shared/contracts/year-in-review.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useWrappedSeason } from './wrapped-season'

/** The viewer's own year. The server answers with that of its open season, whichever was expected. */
export async function fetchYearInReview(
  expectedYear: number,
  options?: ApiRequestOptions,
): Promise<YearInReviewResponse> {
  const reply = await apiClient.get('/me/year-in-review', freshCall(options))
  const review = requireValid(reply, isYearInReviewResponse, 'Некорректные итоги года')
  if (review.year !== expectedYear) {
    throw new TypeError('Сезон итогов изменился. Обновите страницу.')
  }
  return review
}

/** The season, and the viewer's review of its year while it is open. */
export function useYearInReview() {
  const season = useWrappedSeason()
  const { user } = useAuthSession()
  const year =
    season.isSuccess && season.data.availability === 'open' ? season.data.year : undefined
  const review = useQuery({
    queryKey: watchStatsKeys.yearInReview(user?.id, year),
    queryFn:
      user && year !== undefined ? ({ signal }) => fetchYearInReview(year, { signal }) : skipToken,
    // Each check of the season ends in a new request: that is also how a returning viewer gets one.
    enabled: !season.isFetching,
    staleTime: 0,
  })
  return { season, review }
}
