import { createElement } from 'react'
import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test } from 'vitest'
import { formatDayCount } from './day-count'
import { ProgressionBadge } from './progression-badge'
import { findProgressionRank, rankForIconLevel } from './ranks'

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

test('what is no rank has none', () => {
  for (const level of [0, 420, -3, 2.5, Number.NaN]) {
    expect(() => rankForIconLevel(level)).toThrow(new RangeError('Invalid icon level'))
  }
  expect(findProgressionRank('eternity_4').label).toBe('Вечность IV')
  expect(() => findProgressionRank('gold_5')).toThrow('Unknown progression rank: gold_5')
})

test('days are counted in Russian', () => {
  expect([0, 1, 3, 11, 21, 1001].map(formatDayCount)).toEqual([
    '0 дней',
    '1 день',
    '3 дня',
    '11 дней',
    '21 день',
    '1\u00a0001 день',
  ])
})

test('a medal shows its league and its step', () => {
  const parts = (level: number) => {
    const markup = renderToStaticMarkup(createElement(ProgressionBadge, { level }))
    const count = (pattern: RegExp) => markup.match(pattern)?.length ?? 0
    const ticks = [...markup.matchAll(/rotate\((\d+) 50 50\)/g)].map(([, angle]) => Number(angle))
    return {
      label: /Значок ранга ([^"]*)/.exec(markup)?.[1],
      ring: count(/r="46"/g),
      hairline: count(/r="31"/g),
      studs: count(/r="2"/g),
      ticks: ticks.filter((angle) => angle > 90),
    }
  }
  expect([1, 60, 99, 419].map(parts)).toEqual([
    { label: 'Медь I', ring: 0, hairline: 0, studs: 0, ticks: [180] },
    { label: 'Топаз I', ring: 0, hairline: 1, studs: 2, ticks: [180] },
    { label: 'Янтарь IV', ring: 0, hairline: 1, studs: 4, ticks: [159, 173, 187, 201] },
    { label: 'Вечность IV', ring: 1, hairline: 1, studs: 4, ticks: [159, 173, 187, 201] },
  ])
})
