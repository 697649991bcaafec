/*
 * Checks which form a count selects, including the teens, a negative number and a fraction.
 */
import { expect, test } from 'vitest'
import { russianPlural } from './russian-plural'

test.each([
  ['серия', [1, 21, 101, -1]],
  ['серии', [2, 34, 104, 1.5]],
  ['серий', [0, 5, 11, 12, 111]],
])('%s', (form, counts) => {
  const forms = { one: 'серия', few: 'серии', many: 'серий' }
  for (const count of counts) expect(russianPlural(count, forms), String(count)).toBe(form)
})
