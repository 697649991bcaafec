import { type Static, Type } from 'typebox'
import { check } from './check'
import { record } from './schemas'

/** Whether there is a year to look back at, and which one. */
export const WrappedSeasonResponse = Type.Union([
  record({
    availability: Type.Literal('open'),
    year: Type.Integer({ minimum: 1, maximum: 9998 }),
  }),
  record({ availability: Type.Literal('closed') }),
])
export type WrappedSeasonResponse = Static<typeof WrappedSeasonResponse>

export const isWrappedSeasonResponse = check(WrappedSeasonResponse)
