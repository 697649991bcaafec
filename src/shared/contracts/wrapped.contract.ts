import { type Static, Type } from 'typebox'
import { check } from './check'
import { record } from './schemas'

/** Whether a year in review is available, and for which year. */
export const WrappedSeasonResponse = Type.Union([
  record({
    availability: Type.Literal('open'),
    year: Type.Integer({ minimum: 1, maximum: 9998 }),
  }),
  record({ availability: Type.Literal('closed') }),
])
export type WrappedSeasonResponse = Static<typeof WrappedSeasonResponse>

export const isWrappedSeasonResponse = check(WrappedSeasonResponse)
