/*
 * Reports an open season for the previous UTC year: a clock in 2025 gives 2024.
 */
import { isWrappedSeasonResponse } from '@/shared/contracts/wrapped.contract'
import type { Area } from '../api'

export const area: Area = (api) => {
  api.on('get', '/wrapped/season', { reply: isWrappedSeasonResponse }, ({ world }) => ({
    availability: 'open' as const,
    year: world.date().getUTCFullYear() - 1,
  }))
}
