import { useQuery } from '@tanstack/react-query'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useWrappedSeason } from './wrapped-season-api'
import { yearInReviewQuery } from './year-in-review-api'

/** The season, and the viewer's review of its year if it is open. */
export function useYearInReview() {
  const season = useWrappedSeason()
  const { user } = useAuthSession()
  const year =
    season.isSuccess && season.data.availability === 'open' ? season.data.year : undefined
  const review = useQuery({
    ...yearInReviewQuery(user?.id, year),
    // Refetched after each check of the season, which also covers returning viewers.
    enabled: !season.isFetching,
  })
  return { season, review }
}
