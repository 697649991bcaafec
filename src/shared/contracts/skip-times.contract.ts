/*
 * Checks an external service's answer about skippable intervals. The answer is either a success
 * with one or two results or a 404 with none, and `found` tells the two apart in the static type.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { oneOf, record, uuid } from './schemas'

/**
 * Fractions are allowed. Nothing compares the fields with each other, so an `endTime` before its
 * `startTime` still passes.
 */
const seconds = Type.Number({ minimum: 0 })

export const ZadSkipSkipResult = record({
  interval: record({ startTime: seconds, endTime: seconds }),
  skipType: oneOf(['op', 'ed']),
  skipId: uuid,
  episodeLength: seconds,
})
export type ZadSkipSkipResult = Static<typeof ZadSkipSkipResult>

/** An external service's response with the times of an episode's opening and ending. */
export const ZadSkipSkipTimesResponse = Type.Union([
  record({
    statusCode: Type.Literal(200),
    message: Type.String(),
    found: Type.Literal(true),
    results: Type.Array(ZadSkipSkipResult, { minItems: 1, maxItems: 2 }),
  }),
  record({
    statusCode: Type.Literal(404),
    message: Type.String(),
    found: Type.Literal(false),
    results: Type.Array(ZadSkipSkipResult, { maxItems: 0 }),
  }),
])
export type ZadSkipSkipTimesResponse = Static<typeof ZadSkipSkipTimesResponse>

/**
 * The status, `found` and the number of results must agree: a 200 with an empty `results` fails,
 * and so does a 404 with one result. An unknown additional field also fails the whole response.
 */
export const validateSkipTimes = check(ZadSkipSkipTimesResponse)
