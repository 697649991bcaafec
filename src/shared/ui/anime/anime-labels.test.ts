/*
 * Checks the progress text of releases and the lookup of genres by code or Russian name.
 */
import { expect, test } from 'vitest'
import type { AnimeFormat, AnimeReleaseStatus } from '@/shared/contracts/anime.contract'
import { releaseProgressText } from './anime-labels'
import { genreCards, genreLabel, resolveGenre } from './genres'

// A film shows only its status, whatever its counts. A total of 0 is treated as unknown, while 0
// released episodes are still shown. After "из" the noun follows the total: 21 takes "серии", 22
// takes "серий".
test.each<[AnimeReleaseStatus, AnimeFormat, number | null, number | null, string]>([
  ['RELEASING', 'MOVIE', 12, 5, 'Выходит'],
  ['RELEASING', 'TV', 12, null, 'Выходит'],
  ['RELEASING', 'TV', null, 5, '5 серий'],
  ['RELEASING', 'TV', 0, 1, '1 серия'],
  ['RELEASING', 'TV', 21, 1, '1 из 21 серии'],
  ['RELEASING', 'TV', 22, 0, '0 из 22 серий'],
  ['FINISHED', 'TV', 12, 12, '12 серий'],
  ['FINISHED', 'TV', 0, 12, 'Завершён'],
  ['HIATUS', 'TV', 12, 5, 'Приостановлен'],
])('%s %s, %s episodes, %s released: %s', (status, format, episodes, released, text) => {
  expect(releaseProgressText({ status, format, episodes, episodes_released: released })).toBe(text)
})

test('a genre is found by its code and by its Russian name', () => {
  expect(resolveGenre('Фантастика')).toBe('Sci-Fi')
  expect(resolveGenre('Sci-Fi')).toBe('Sci-Fi')
  // This genre has a label but can't be resolved, so having a label doesn't imply being found.
  expect(resolveGenre('Hentai')).toBeNull()
  expect(genreLabel('Hentai')).toBe('Хентай')
  expect(genreCards).toHaveLength(18)
  expect(genreCards.find(({ name }) => name === 'Slice of Life')?.covers).toEqual({
    default: '/genre-covers/slice-of-life.jpg',
    alternative: '/genre-covers/alternative/slice-of-life.webp',
  })
})
