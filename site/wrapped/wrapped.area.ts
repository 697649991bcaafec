/*
 * Serves the yearly review and whether its season is open, both governed by one period that begins
 * when the area is set up.
 */
import { isWrappedSeasonResponse } from '@/shared/contracts/wrapped.contract'
import { isYearInReviewResponse } from '@/shared/contracts/year-in-review.contract'
import { ApiError, type Area } from '../api'
import { dayLength } from '../moscow-time'
import { requireViewer } from '../people/accounts'
import { yearInReviewOf } from './year-in-review'

/** How long the season stays open after the start. */
const seasonDays = 60

export const area: Area = (api) => {
  // Read once, so the year stays fixed. In a non-leap year, 1 July still gives the previous year
  // and 2 July the current one.
  const start = api.world.now()
  // The current year, or the previous one during its first half.
  const year = new Date(start - 182 * dayLength).getUTCFullYear()
  const isOpen = () => api.world.now() < start + seasonDays * dayLength

  api.on('get', '/wrapped/season', { response: isWrappedSeasonResponse }, () =>
    isOpen() ? { availability: 'open' as const, year } : { availability: 'closed' as const },
  )
  api.on('get', '/me/year-in-review', { response: isYearInReviewResponse }, (call) => {
    const { profile } = requireViewer(call)
    // The viewer is checked first, whether or not the season is open.
    if (!isOpen()) throw new ApiError(404, 'NOT_FOUND')
    return yearInReviewOf(call.world, profile.id, year)
  })
}
