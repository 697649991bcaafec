/*
 * Tests the pure functions behind choosing an episode: comparing selections and turning them into
 * keys, parsing numbers, building the menu and finding the next episode. Catalogues are written in
 * a short notation in which '1/2:b' is season 1, episode 2, with the source id b.
 */
import { expect, test } from 'vitest'
import { isSamePlayerSelection, playerSelectionKey } from '../common/player-selection'
import { sampleRelease } from '../dubs/catalog-sample'
import { episodeOptions, formatEpisodeLabel, parseEpisodeNumber } from './episode-labels'
import { findNextEpisode } from './find-next-episode'

test('selections are compared by all three fields', () => {
  const selection = { source_id: 'kodik:1', season_number: '1', episode_number: '12' }
  const same = { ...selection }
  expect(isSamePlayerSelection(selection, same)).toBe(true)
  expect(isSamePlayerSelection(selection, { ...selection, episode_number: '012' })).toBe(false)
  expect(isSamePlayerSelection(selection, { ...selection, source_id: 'kodik:2' })).toBe(false)
  expect(isSamePlayerSelection(selection, null)).toBe(false)
  expect(isSamePlayerSelection(null, null)).toBe(true)
  // The extra field comes ahead of the three that identify a selection, and the key must leave it
  // out.
  const position = { current_time_seconds: 5, ...selection }
  expect(playerSelectionKey(position)).toBe('["kodik:1","1","12"]')
})

test('only positive integers are episode numbers', () => {
  // The Arabic digit is a number in Unicode but lies outside 0-9. 9007199254740991 is the largest
  // safe integer; one more is rejected, since neighbouring integers can't be told apart from there
  // on.
  const texts = ['007', '0', '12.5', '1a', '', ' 3', '٣', '9007199254740991', '9007199254740992']
  expect(texts.map(parseEpisodeNumber)).toEqual([7, ...Array(6).fill(null), 9007199254740991, null])
  expect(parseEpisodeNumber(null)).toBe(null)
})

test('the menu lists all recordings, or one per episode', () => {
  const [season] = sampleRelease('', '1/1:a 1/1:b 1/2:c 1/3:d 1/3:e').seasons
  const episodes = season?.episodes ?? []
  const values = (onePerNumber: boolean) =>
    episodeOptions(episodes, 1, onePerNumber).map(({ value }) => value)
  expect(values(false)).toEqual([0, 1, 2, 3, 4])
  // Index 1 is selected, so it represents episode 1 in place of index 0. Episode 3 has no selected
  // recording and lists its first, index 3. The values remain indices into the full list.
  expect(values(true)).toEqual([1, 2, 3])
  expect(episodeOptions(episodes, 1, true)[0]).toEqual({ value: 1, label: '1 серия' })
  expect(formatEpisodeLabel({ number: '5' }, '2')).toBe('2 сезон, 5 серия')
})

// After the last episode, the next season is searched for number 1, not for its first entry: with
// '2/2:d 2/1:e' the answer is e. One number that can't be parsed, such as 0 or SP, rules out its
// whole season. After the gap in 1, 2, 4 the result is null, although season 2 has an episode 1.
test.each<[from: string, episodes: string, next: string | null]>([
  ['a', '1/1:a 1/2:b 1/3:c', 'b'],
  ['c', '1/1:a 1/2:b 1/3:c', null],
  ['c', '1/1:a 1/2:b 1/3:c 2/2:d 2/1:e', 'e'],
  ['c', '1/1:a 1/2:b 1/3:c 2/0:d 2/1:e', null],
  ['c', '1/1:a 1/2:b 1/3:c 2/2:d 3/1:e', null],
  ['b', '1/1:a 1/2:b 1/4:c 2/1:d', null],
  ['a', '1/1:a 1/2:b 1/2:c', 'b c'],
  ['a', '1/1:a 1/2:b 1/SP:c', null],
  ['b', '1/1:a 1/SP:b', null],
])('after %s of %s comes %s', (from, episodes, next) => {
  const { seasons } = sampleRelease('', episodes)
  const seasonIndex = seasons.findIndex((season) =>
    season.episodes.some((e) => e.source_id === from),
  )
  const episodeIndex = seasons[seasonIndex]?.episodes.findIndex((e) => e.source_id === from) ?? -1
  // The function returns null when nothing follows, which the optional chain turns into undefined;
  // the fallback makes it null again, as toBe requires.
  const find = (firstOnly: boolean) =>
    findNextEpisode(episodeIndex, seasonIndex, seasons, firstOnly)
      ?.map(({ episode }) => episode.source_id)
      .join(' ') ?? null
  expect(find(false)).toBe(next)
  // firstOnly cuts the same result to one recording, so 'b c' becomes 'b' and null stays null.
  expect(find(true)).toBe(next?.split(' ')[0] ?? null)
})
