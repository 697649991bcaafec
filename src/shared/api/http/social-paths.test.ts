/*
 * Pins the exact text of social paths and pagination queries, and the input that both refuse.
 */
import { Type } from 'typebox'
import { expect, test } from 'vitest'
import { check } from '@/shared/contracts/check'
import { record } from '@/shared/contracts/schemas'
import { encodePathSegment } from './path-segment'
import { commentPath, encodeSocialPagination, userPath } from './social-paths'

test('path segments are encoded', () => {
  // The first letter is Cyrillic, hence its two UTF-8 bytes, %D0%B0. The dots stay, because beside
  // other characters they don't change the path.
  expect(userPath('а b/../?#%')).toBe('/users/%D0%B0%20b%2F..%2F%3F%23%25')
  expect(commentPath('p', 'c')).toBe('/posts/p/comments/c')
  // The last one is half of a surrogate pair, for which `encodeURIComponent` itself throws.
  for (const text of ['', '.', '..', '\ud800']) expect(() => encodePathSegment(text)).toThrow()
})

test('pagination is encoded as offset, then limit', () => {
  const isPage = check(
    record({
      offset: Type.Optional(Type.Integer({ minimum: 0 })),
      limit: Type.Optional(Type.Integer({ minimum: 1, maximum: 100 })),
    }),
  )
  const encode = (page?: { offset?: number; limit?: number } | null) =>
    encodeSocialPagination(page, isPage)
  expect([encode(), encode(null), encode({ limit: 20 }), encode({ limit: 20, offset: 0 })]).toEqual(
    ['', '', '?limit=20', '?offset=0&limit=20'],
  )
  // One above the maximum of the schema.
  expect(() => encode({ limit: 101 })).toThrow('Invalid social pagination request')
})
