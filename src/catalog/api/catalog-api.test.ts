/*
 * Tests the request functions of the catalog against a fake API that records what is sent. The
 * tests cover the exact method and URL, input that is refused before sending, empty input that
 * needs no request, and an answer about the wrong title. By default the API answers with a list of
 * one sample, and tests that need another shape set their own answer first.
 */
import { beforeEach, expect, test } from 'vitest'
import { sampleAnime, sampleAnimeDetail } from '@/shared/contracts/anime-sample'
import { fakeApi } from '../../../tests/support/unit/fake-api'
import { searchAnime } from '../search/anime-search-api'
import { fetchAnimeDetail, fetchRandomAnime } from './anime-detail-api'
import { fetchGenreAnime, fetchNewEpisodes, fetchTopAnime, fetchTrendingAnime } from './catalog-api'
import { fetchCollectionPage } from './collections-api'
import { fetchAnimeExplore, fetchRecommendationFeed } from './recommendations-api'

/**
 * Several tests compare the whole list of calls, so it has to be empty when each of them starts.
 */
const api = fakeApi()
beforeEach(() => {
  api.answer([sampleAnime()])
})

// The first string of a row is both the test's name and the expected request. In the first row,
// genres given out of order and twice are sent sorted and once, years are sorted as numbers with
// 999 before 2024, and the null status is left out. The same filters thus give the same URL in
// whatever order they were chosen.
test.each<[string, () => Promise<unknown>]>([
  [
    'GET /anime/trending?page=1&per_page=20&genres=Action&genres=Slice+of+Life&season_year=999&season_year=2024',
    () =>
      fetchTrendingAnime(1, 20, {
        genres: ['Slice of Life', 'Action', 'Action'],
        status: null,
        season_year: [2024, 999],
      }),
  ],
  ['GET /anime/genre/Mahou%20Shoujo?page=1&per_page=20', () => fetchGenreAnime('Mahou Shoujo')],
  [
    'GET /anime/years/2024/zima?page=2&per_page=24',
    () => fetchCollectionPage('/years/2024/zima', 2, 24),
  ],
  [
    'GET /anime/search?q=%D0%B3%D0%BE%D1%80%D0%BE%D0%B4%20%26%20%D0%BB%D0%B5%D1%81',
    () => searchAnime('  город & лес '),
  ],
])('%s', async (request, call) => {
  expect(await call()).toEqual([sampleAnime()])
  expect(api.calls.map((sent) => sent.request)).toEqual([request])
})

test('a random title is never cached, and the genre is optional', async () => {
  // Null is a valid answer here, and the URL ends in a bare question mark because no genre is
  // given.
  api.answer({ anime: null })
  expect(await fetchRandomAnime(null)).toBeNull()
  expect(api.calls).toMatchObject([{ request: 'GET /anime/random?', cache: 'no-store' }])
})

test.each<[string, () => Promise<unknown>]>([
  ['Некорректный запрос каталога', () => fetchTopAnime(1, 51)],
  ['Некорректный запрос каталога', () => fetchTopAnime(1, 20, { genres: [] })],
  ['Неизвестная категория каталога', () => fetchGenreAnime('Экшен')],
  ['Неизвестная категория каталога', () => fetchGenreAnime('Hentai')],
  ['Неизвестный жанр аниме', () => fetchRandomAnime('Hentai')],
  ['Введите текст для поиска аниме', () => searchAnime(' \u3000 ')],
  ['Некорректный идентификатор аниме', () => fetchAnimeDetail(2 ** 53)],
  [
    'Некорректный запрос расписания эпизодов',
    () => fetchNewEpisodes('2026-03-01', '2026-03-02T00:00:00Z'),
  ],
  ['Некорректный запрос ленты рекомендаций', () => fetchRecommendationFeed([1], 1, 101)],
])('"%s" is thrown before a request is sent', async (errorText, call) => {
  await expect(call()).rejects.toThrow(new TypeError(errorText))
  expect(api.calls).toEqual([])
})

// An empty result is returned in the usual shape, so callers need no special case.
test('no request is sent for an empty list of titles', async () => {
  expect(await fetchAnimeExplore([])).toEqual({ relations: [], recommendations: [] })
  expect(await fetchRecommendationFeed([], 1)).toEqual([])
  expect(api.calls).toEqual([])
})

test('the response of another title is rejected', async () => {
  // The answer stays the same for both calls. The second one gets a valid record, which is refused
  // only because its id is 7 and not 8.
  api.answer(sampleAnimeDetail(7))
  expect(await fetchAnimeDetail(7)).toHaveProperty('id', 7)
  await expect(fetchAnimeDetail(8)).rejects.toThrow('Сервер вернул другой тайтл')
})
