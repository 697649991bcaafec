/*
 * Checks where paging goes on or stops, and which pages are refused because they contradict their
 * total.
 */
import { expect, test } from 'vitest'
import { checkSocialPage, nextSocialOffset } from './offset-pagination'

/**
 * Only the number of items matters, so the items themselves are undefined.
 */
const page = (count: number, total: number) => ({ items: Array.from({ length: count }), total })

// In the third row 19 + 1 reaches the total of 20, so nothing follows.
test.each([
  [page(0, 0), 0, undefined],
  [page(0, 3), 3, undefined],
  [page(1, 20), 19, undefined],
  [page(20, 45), 0, 20],
])('after %o at offset %i the next offset is %s', (read, offset, next) => {
  expect(nextSocialOffset(checkSocialPage(read, offset), offset)).toBe(next)
})

// In the second row 19 + 2 = 21 exceeds the total of 20.
test.each([
  ['nothing before the end', page(0, 3), 0],
  ['more than there is', page(2, 20), 19],
])('a page with %s is rejected', (_name, read, offset) => {
  expect(() => checkSocialPage(read, offset)).toThrow(
    expect.objectContaining({
      status: 200,
      cause: new TypeError('Social graph page contradicts its total'),
    }),
  )
})
