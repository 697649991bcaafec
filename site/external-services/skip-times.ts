import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import type { ZadSkipSkipTimesResponse } from '@/shared/contracts/skip-times.contract'

/** Typical openings and endings, as fractions of an episode. */
const sections = [
  { skipType: 'op', from: 0.04, to: 0.1 },
  { skipType: 'ed', from: 0.92, to: 0.98 },
] as const

function skipTimes(title: number, length: number): ZadSkipSkipTimesResponse {
  // Some titles have no skip times.
  if (title % 7 === 0) return { statusCode: 404, message: 'Not found', found: false, results: [] }
  return {
    statusCode: 200,
    message: 'Found',
    found: true,
    results: sections.map(({ skipType, from, to }) => ({
      interval: { startTime: from * length, endTime: to * length },
      skipType,
      skipId: randomUUID(),
      episodeLength: length,
    })),
  }
}

/** Mocks the external service with the times of openings and endings. */
export const skipTimesService = new Hono().get('/zadskip/v2/skip-times/:title/:episode', (http) => {
  const length = Number(http.req.query('episodeLength'))
  const response = skipTimes(Number(http.req.param('title')), length)
  return http.json(response, response.statusCode)
})
