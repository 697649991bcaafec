/*
 * Checks that the search ignores case and outer spaces, matches parts of titles, and returns
 * everything for a blank term.
 */
import { expect, test } from 'vitest'
import { sampleStreamer } from '@/shared/contracts/streamers-sample'
import { filterArchives } from './filter-archives'

test.each([
  [' ГАВАНИ ', [5]],
  ['misty', [5, 6]],
  ['kiri no', [5, 6]],
  ['霧', []],
  ['аниме', [6]],
  ['  ', [5, 6]],
])('“%s” is found in the names of titles', (search, ids) => {
  const found = filterArchives(sampleStreamer().archives, search)
  expect(found.map(({ anime }) => anime.id)).toEqual(ids)
})
