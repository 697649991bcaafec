/*
 * Checks the address that `fetchSkipTimes` requests, the two kinds of answer it accepts and the
 * malformed ones that it must reject. Each case asks for the same episode through `ask`, so that
 * only the reply and its HTTP status differ. The replies are built from small helpers that mimic
 * the service's format.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { fakeApi } from '../../../tests/support/unit/fake-api'
import { fetchSkipTimes } from './skip-times-api'

const api = fakeApi()
beforeEach(() => {
  vi.stubGlobal('location', { origin: 'https://vantik.example' })
})

/**
 * A fraction, so that rounding on the way to the query would show. It is also the latest end that
 * a section may have.
 */
const length = 1420.5
const section = (skipType: string, startTime: number, endTime: number) => ({
  interval: { startTime, endTime },
  skipType,
  skipId: '0B0E6F5E-0000-0000-0000-00000000000a',
  episodeLength: length,
})
const found = (...results: object[]) => ({ statusCode: 200, message: '', found: true, results })
const notFound = { statusCode: 404, message: '', found: false, results: [] }
const opening = section('op', 60, 150)
const ask = () => fetchSkipTimes(52, 7, length)

test('openings and endings are fetched by the video’s exact duration', async () => {
  // The ending comes first, since the order of results doesn't matter, and it ends exactly at the
  // duration, which is still valid.
  api.answer(found(section('ed', 1300, length), opening))
  expect(await ask()).toEqual({ op: opening.interval, ed: { startTime: 1300, endTime: length } })
  const query = 'types%5B%5D=op&types%5B%5D=ed&episodeLength=1420.5'
  const address = `https://vantik.example/zadskip/v2/skip-times/52/7?${query}`
  expect(api.calls[0]?.request.endsWith(` ${address}`)).toBe(true)

  // A 404 whose body repeats the status means that no times are known, which isn't an error.
  api.answer(notFound, 404)
  expect(await ask()).toEqual({})
})

// The last case overlaps by one second: the opening ends at 150, the ending starts at 149.
test.each<[string, object, number, string]>([
  ['an HTTP error', notFound, 503, 'ZadSkip вернул HTTP 503'],
  ['a response that contradicts its status', notFound, 200, 'Некорректный ответ ZadSkip'],
  ['nothing found', found(), 200, 'Некорректный ответ ZadSkip'],
  ['two openings', found(opening, opening), 200, 'Некорректные границы интервала ZadSkip'],
  [
    'a section past the end',
    found(section('ed', 1300, length + 0.5)),
    200,
    'Некорректные границы интервала ZadSkip',
  ],
  [
    'an ending before the opening is over',
    found(opening, section('ed', 149, 200)),
    200,
    'Интервалы ZadSkip пересекаются',
  ],
])('%s is rejected', async (_name, reply, status, problem) => {
  api.answer(reply, status)
  await expect(ask()).rejects.toThrow(problem)
})
