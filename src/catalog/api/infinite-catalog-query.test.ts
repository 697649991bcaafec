/*
 * Checks with a page size of 20 that only an exactly full page has a successor, and only a safe
 * integer.
 */
import { expect, test } from 'vitest'
import { nextPageWhenFull } from './infinite-catalog-query'

test.each([
  ['a full page', 20, 5, 6],
  ['a short page', 19, 5, undefined],
  ['an empty page', 0, 5, undefined],
  ['more than was requested', 21, 5, undefined],
  ['a full page at the end of counting', 20, Number.MAX_SAFE_INTEGER, undefined],
])('after %s', (_name, items, page, next) => {
  expect(nextPageWhenFull(20)(new Array(items), [], page)).toBe(next)
})
