/*
 * Pins the single form that equal catalog choices are reduced to, and the filters that are
 * refused.
 */
import { expect, test } from 'vitest'
import type { CatalogFilters } from '@/shared/contracts/catalog.contract'
import { normalizeCatalogFilters } from './normalize-catalog-filters'

test.each<[string, CatalogFilters | undefined, CatalogFilters | undefined]>([
  ['no filters', undefined, undefined],
  ['an empty set', {}, undefined],
  ['a set of nulls', { genres: null, season: null }, undefined],
  ['repeats', { season: ['WINTER', 'FALL', 'WINTER'] }, { season: ['FALL', 'WINTER'] }],
  ['years, by value', { season_year: [2010, 9, 2010] }, { season_year: [9, 2010] }],
  [
    'a null beside a choice',
    { format: ['TV_SHORT', 'TV'], status: null },
    { format: ['TV', 'TV_SHORT'] },
  ],
])('%s', (_name, filters, normalized) => {
  // Strict equality tells a missing key from an undefined one, so a null filter has to be left out
  // entirely.
  expect(normalizeCatalogFilters(filters)).toStrictEqual(normalized)
})

// Null is refused although undefined is accepted, and so is an empty list.
test.each([null, { genres: [] }, { page: 2 }, { season: ['winter'] }])(
  '%j is refused',
  (filters) => {
    expect(() => normalizeCatalogFilters(filters as CatalogFilters)).toThrow(
      'Некорректные фильтры каталога',
    )
  },
)
