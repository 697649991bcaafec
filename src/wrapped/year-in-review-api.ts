/*
 * Fetches the signed-in viewer's review, validates it and checks its year, then wraps this in
 * query options whose key holds both user and year.
 */
import { queryOptions, skipToken } from '@tanstack/react-query'
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { withoutCache } from '@/shared/api/http/request-options'
import { watchStatsKeys } from '@/shared/api/queries/query-keys'
import { requireValid } from '@/shared/contracts/require-valid'
import {
  isYearInReviewResponse,
  type YearInReviewResponse,
} from '@/shared/contracts/year-in-review.contract'

/** The server returns the year of the open season, whichever was expected. */
export async function fetchYearInReview(
  expectedYear: number,
  options?: ApiRequestOptions,
): Promise<YearInReviewResponse> {
  const response = await apiClient.get('/me/year-in-review', withoutCache(options))
  const review = requireValid(response, isYearInReviewResponse, 'Некорректные итоги года')
  // With 2025 expected and 2026 returned, this throws, so a review isn't stored under another
  // year's key. It must follow validation, which establishes that year can be read.
  if (review.year !== expectedYear) {
    throw new TypeError('Сезон итогов изменился. Обновите страницу.')
  }
  return review
}

export function yearInReviewQuery(userId: string | undefined, year: number | undefined) {
  return queryOptions({
    queryKey: watchStatsKeys.yearInReview(userId, year),
    queryFn:
      userId && year !== undefined
        ? ({ signal }) => fetchYearInReview(year, { signal })
        : skipToken,
    staleTime: 0,
  })
}
