/*
 * Checks the two pure helpers of cursor paging: requireAdvance returns a good page itself and
 * throws on a cursor that leads nowhere, and feedPageQuery builds the query string or rejects a
 * bad cursor.
 */
import { expect, test } from 'vitest'
import { ApiProtocolError } from '@/shared/api/errors'
import { feedPageQuery, requireAdvance } from './cursor-pages'

const [first, second] = [
  '0b0e6f5e-0000-4000-8000-000000000001',
  '0b0e6f5e-0000-4000-8000-000000000002',
]
const items = [{ id: first }, { id: second }]

test('a page leads on from its last item, or ends the list', () => {
  const complete = { items: [], next_cursor: null }
  expect(requireAdvance(complete, null)).toBe(complete)
  const page = { items, next_cursor: second }
  expect(requireAdvance(page, first)).toBe(page)

  // In turn: a cursor that isn't the last item, a cursor on an empty page, and the same cursor
  // that was asked for.
  const standing = [
    { page: { items, next_cursor: first }, cursor: null },
    { page: { items: [], next_cursor: first }, cursor: null },
    { page, cursor: second },
  ]
  for (const { page: faulty, cursor } of standing) {
    expect(() => requireAdvance(faulty, cursor)).toThrow(ApiProtocolError)
  }
})

test('a page of a feed is asked for by its size, then the last item shown', () => {
  expect(feedPageQuery(null)).toBe('?limit=30')
  expect(feedPageQuery(first)).toBe(`?limit=30&after_id=${first}`)
  expect(() => feedPageQuery('last')).toThrow('Некорректные параметры ленты')
})
