/*
 * Checks that fetching a review bypasses the cache and rejects both a wrong year and a malformed
 * response.
 */
import { expect, test } from 'vitest'
import { sampleReview } from '@/shared/contracts/year-in-review-sample'
import { fakeApi } from '../../tests/support/unit/fake-api'
import { fetchYearInReview } from './year-in-review-api'

const api = fakeApi()

test('a review of an unexpected year is rejected', async () => {
  api.answer(sampleReview({ year: 2026 }))
  expect(await fetchYearInReview(2026)).toMatchObject({ year: 2026 })
  expect(api.calls).toMatchObject([{ request: 'GET /me/year-in-review', cache: 'no-store' }])

  // The 2026 answer is still in place, so expecting 2025 fails on the year.
  await expect(fetchYearInReview(2025)).rejects.toThrow('Сезон итогов изменился')
  // Year and shape are both wrong here; the shape error wins because validation runs first.
  api.answer({ ...sampleReview({ year: 2024 }), archetype: null })
  await expect(fetchYearInReview(2025)).rejects.toThrow('Некорректные итоги года')
})
