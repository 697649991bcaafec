/*
 * Checks the rank lookups, the day count and the medals against the real progression table. A
 * change to that table can therefore fail these tests without any change to the code.
 */
import { createElement } from 'react'
import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test } from 'vitest'
import { progressionConfig } from '@/shared/contracts/tables/progression'
import { formatDayCount } from './day-count'
import { ProgressionBadge } from './progression-badge'
import { findProgressionRank, rankForIconLevel } from './ranks'

// Neighbouring levels pin the boundaries: 4 still belongs to the first rank and 5 starts the
// second.
test.each([
  [1, 'copper_1'],
  [4, 'copper_1'],
  [5, 'copper_2'],
  [19, 'copper_4'],
  [20, 'silver_1'],
  [99, 'amber_4'],
  [415, 'eternity_4'],
  [419, 'eternity_4'],
])('the icon level %d is of %s', (level, code) => {
  expect(rankForIconLevel(level).code).toBe(code)
})

test('invalid levels and codes are rejected', () => {
  // Valid levels are the whole numbers from 1 to 419, so 0 and 420 lie just outside.
  for (const level of [0, 420, -3, 2.5, Number.NaN]) {
    expect(() => rankForIconLevel(level)).toThrow(new RangeError('Invalid icon level'))
  }
  expect(findProgressionRank('eternity_4').label).toBe('Вечность IV')
  expect(() => findProgressionRank('gold_5')).toThrow('Unknown progression rank: gold_5')
})

test('days have Russian plural forms', () => {
  expect([0, 1, 3, 11, 21, 1001].map(formatDayCount)).toEqual([
    '0 дней',
    '1 день',
    '3 дня',
    '11 дней',
    '21 день',
    '1\u00a0001 день',
  ])
})

test('each rank has a unique medal', () => {
  const { ranks } = progressionConfig
  const medals = ranks.map(({ minimumLevel, label }) => {
    const markup = renderToStaticMarkup(createElement(ProgressionBadge, { level: minimumLevel }))
    // The label is cut out, since it alone would make every medal different. Exactly one part must
    // follow it, which proves that the label occurs once.
    const [drawing, ...others] = markup.split(`aria-label="Значок ранга ${label}"`)
    expect(others, label).toHaveLength(1)
    return drawing + others.join()
  })
  // A set drops equal strings, so two ranks with the same drawing would make it smaller.
  expect(new Set(medals).size).toBe(ranks.length)
})
