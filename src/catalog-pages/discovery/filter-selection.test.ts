/*
 * Checks the pure helpers behind the filter dialog: toggling single values, grouping years into
 * decades and toggling a whole decade.
 */
import { expect, test } from 'vitest'
import {
  groupYearsByDecade,
  selectedDecades,
  toggleDecade,
  toggleFilterValue,
} from './filter-selection'

test('toggling adds and removes a value; without values the filter is undefined', () => {
  expect(toggleFilterValue(undefined, 'TV')).toEqual(['TV'])
  // The new value is appended before sorting, so this also checks the order.
  expect(toggleFilterValue(['TV_SHORT'], 'TV')).toEqual(['TV', 'TV_SHORT'])
  // Both copies of a repeated value go at once.
  expect(toggleFilterValue(['TV', 'TV'], 'TV')).toBeUndefined()
})

test('years are selected by decade', () => {
  const decades = groupYearsByDecade([2003, 2024, 9, 2020])
  expect(decades).toEqual([
    { value: 2020, label: '2020-е', years: [2024, 2020] },
    { value: 2000, label: '2000-е', years: [2003] },
    { value: 0, label: '0-е', years: [9] },
  ])
  expect(selectedDecades(undefined, decades)).toEqual([])
  // The 2020s don't count as selected, because 2020 itself is absent.
  expect(selectedDecades([2024, 9], decades)).toEqual([0])
  expect(selectedDecades([2020, 2024], decades)).toEqual([2020])

  const twenties = { value: 2020, label: '2020-е', years: [2024, 2020] }
  // A partly selected decade is completed, not cleared; 9 belongs to another decade and stays.
  expect(toggleDecade([2020, 9], twenties)).toEqual([9, 2020, 2024])
  expect(toggleDecade([9, 2020, 2024], twenties)).toEqual([9])
  expect(toggleDecade([2020, 2024], twenties)).toBeUndefined()
})
