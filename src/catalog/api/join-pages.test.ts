import { expect, test } from 'vitest'
import { joinPages } from './join-pages'

// The `page` field tells the two copies of item 2 apart, so a later copy can't pass unnoticed.
test('an item that a later page repeats keeps its first position', () => {
  const pages = [
    [{ id: 1 }, { id: 2, page: 1 }],
    [{ id: 2, page: 2 }, { id: 3 }],
  ]
  expect(joinPages(pages, ({ id }) => id)).toEqual([{ id: 1 }, { id: 2, page: 1 }, { id: 3 }])
})
