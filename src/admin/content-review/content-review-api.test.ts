/*
 * Checks the requests for content reviews against a fake API: which URL and body go out, and which
 * input and responses are refused. Invalid input has to fail before a request is made, so the
 * tests also count the recorded calls. Valid responses have to come back unchanged.
 */
import { expect, test } from 'vitest'
import { fakeApi } from '../../../tests/support/unit/fake-api'
import {
  fetchContentReview,
  fetchContentReviews,
  saveContentReviewDecision,
} from './content-review-api'

/**
 * One `answer` serves several requests, and the exact call counts below rely on each test starting
 * with no recorded calls.
 */
const api = fakeApi()

const { signal } = new AbortController()
const row = {
  anime_id: 21,
  title: null,
  status: 'restricted',
  revision: 3,
  review_method: 'administrator',
  reviewed_at: '2026-03-05T14:07:09+03:00',
}
/**
 * A full review is a list row plus its details. That makes it a ready example of a row with too
 * many fields further down.
 */
const review = {
  ...row,
  rationale: null,
  sources: [],
  metadata: { description: null, tags: [], genres: [], source_updated_at: null },
}
const list = {
  items: [row],
  next_after_id: null,
  counts: { pending: 0, allowed: 4, restricted: 1 },
}
const everything = { after_id: 0, limit: 20, q: '', status: null }

test('a list is requested with its search text, and with a status if there is one', async () => {
  api.answer(list)
  expect(await fetchContentReviews(everything, signal)).toEqual(list)
  await fetchContentReviews({ after_id: 21, limit: 20, q: 'сад ива', status: 'pending' }, signal)
  // 'сад ива' as `URLSearchParams` writes it: each Cyrillic letter as two UTF-8 bytes, and the
  // space as a plus sign.
  const words = '%D1%81%D0%B0%D0%B4+%D0%B8%D0%B2%D0%B0'
  expect(api.calls.map(({ request }) => request)).toEqual([
    'GET /admin/content-reviews?after_id=0&limit=20&q=',
    `GET /admin/content-reviews?after_id=21&limit=20&q=${words}&status=pending`,
  ])
  // These values lie just outside the limits: 101 and 0 for `limit`, and 2147483648 for
  // `after_id`, one more than a signed 32-bit integer can hold. None of them reaches the API, so
  // the count stays at 2.
  for (const wrong of [{ limit: 101 }, { limit: 0 }, { after_id: 2 ** 31 }]) {
    await expect(fetchContentReviews({ ...everything, ...wrong }, signal)).rejects.toThrow(
      'Некорректные параметры проверки тайтлов',
    )
  }
  expect(api.calls).toHaveLength(2)
})

test.each([
  ['a row with extra fields', { ...list, items: [review] }],
  ['a cursor that leads to the start', { ...list, next_after_id: 0 }],
  ['a negative count', { ...list, counts: { ...list.counts, allowed: -1 } }],
])('a list with %s is rejected', async (_name, response) => {
  api.answer(response)
  await expect(fetchContentReviews(everything, signal)).rejects.toThrow(
    'Некорректный список проверок тайтлов',
  )
})

const decision = {
  actor_id: 'urn:uuid:0B0E6F5E-0000-0000-0000-00000000000A',
  revision: 3,
  decision: 'allowed' as const,
  rationale: ' ',
  sources: [`https://a.example/${'x'.repeat(2083 - 18)}`],
}

test('a decision is sent unchanged, and only if it is valid', async () => {
  api.answer(review)
  expect(await saveContentReviewDecision(21, decision)).toEqual(review)
  expect(api.calls).toMatchObject([{ request: 'PUT /admin/content-reviews/21', body: decision }])
  // No source at all, a relative path, and a link of 2084 characters, one too many.
  for (const sources of [[], ['/anime/21'], [`${decision.sources[0]}x`]]) {
    await expect(saveContentReviewDecision(21, { ...decision, sources })).rejects.toThrow(
      'Некорректное решение по тайтлу',
    )
  }
  expect(api.calls).toHaveLength(1)
})

// The answer is about title 21, so asking for 22 fails although the response itself is well
// formed.
test('the review of another title is rejected', async () => {
  api.answer(review)
  expect(await fetchContentReview(21, signal)).toEqual(review)
  await expect(fetchContentReview(22, signal)).rejects.toThrow('Некорректная проверка тайтла')
  await expect(saveContentReviewDecision(22, decision)).rejects.toThrow(
    'Некорректный результат проверки тайтла',
  )
})
