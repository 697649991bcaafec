/*
 * Checks the search metadata of a title's page: document title, description, sentence shortening
 * and structured data. Apart from the shortening, the cases start from one sample with id 5 and
 * change only some fields, so the expected texts also depend on the sample's values.
 */
import { expect, test } from 'vitest'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import { sampleAnimeDetail } from '@/shared/contracts/anime-sample'
import { animeDetailSeo, firstSentence } from './anime-seo'

/**
 * The changes are spread last, so a case can override even the title given here. The time zone is
 * fixed because the description contains a calendar day.
 */
const seoOf = (changes: Partial<AnimeDetailResponse>) =>
  animeDetailSeo({ ...sampleAnimeDetail(5), title: 'Пример', ...changes }, 'Europe/Moscow')

// Each row holds the expected title and the changed fields. With 12 of 12 episodes out the count
// is added; a name that contains the year doesn't get it twice; a year of 0 counts as unknown.
test.each<[string, Partial<AnimeDetailResponse>]>([
  ['Пример (2024) — смотреть аниме онлайн', {}],
  ['Пример (2024) — смотреть аниме онлайн, 12 серий', { episodes_released: 12 }],
  ['Пример 2024 — смотреть аниме онлайн', { title: 'Пример 2024' }],
  ['Аниме 5 — смотреть аниме онлайн', { title: null, year: null }],
  ['Пример (Фильм) — аниме, описание', { has_video: false, format: 'MOVIE', year: null }],
  ['Пример (2024, ТВ-сериал) — аниме, описание и серии', { has_video: false }],
  ['Пример — аниме, описание и серии', { has_video: false, year: 0, format: null }],
])(`the document's title is "%s"`, (title, changes) => {
  expect(seoOf(changes).title).toBe(title)
})

test('the description contains the known facts in sentences', () => {
  expect(seoOf({}).description).toBe(
    'Пример (Keepers of the Misty Harbour). ТВ-сериал 2024 года, выходит, вышло серий: 7 из 12. Серия 8 выйдет 1 марта. Смотреть онлайн на Vantik. Жанры: приключения, фэнтези. Студия Студия «Маяк».',
  )
  // Leaves only the description's first sentence, the fallback kind and a single genre, which
  // takes the singular word. The sample's released count isn't printed, as the status is null.
  const little = {
    title_en: null,
    format: null,
    year: null,
    status: null,
    episodes: null,
    next_episode: null,
    has_video: false,
    genres: ['Drama'],
    studios: [],
    russian_description: 'Жил-был\n  маяк… Потом погас.',
  }
  expect(seoOf(little).description).toBe('Жил-был маяк… Аниме. Жанр: драма.')
})

test('a long first sentence ends at a word, without a comma or a dash', () => {
  // The repeats take 138 characters and the next word ends at 143. The cut at 150 falls inside the
  // long word, so the last space is the one after the dash, and the dash must be stripped as well.
  const long = `${'слово '.repeat(23)}слово — неожиданное слово`
  expect(firstSentence(long)).toBe(`${'слово '.repeat(23)}слово…`)
  expect(firstSentence('Всё. Конец')).toBe('Всё.')
  // The dot in the number is followed by a digit, not a space, so it ends no sentence.
  expect(firstSentence('Версия 2.0 вышла')).toBe('Версия 2.0 вышла')
})

test("the structured data has the properties of the title's type", () => {
  // Index 0 is the page's own entry; the title's entity comes second.
  const entity = (changes: Partial<AnimeDetailResponse>) =>
    seoOf(changes).structuredData?.('https://vantik.example')[1]
  // The synonym equal to the display name is missing from `alternateName`.
  expect(entity({ synonyms: ['Пример', 'Маяк'] })).toEqual({
    '@context': 'https://schema.org',
    '@type': 'TVSeries',
    '@id': 'https://vantik.example/anime/5#anime',
    name: 'Пример',
    url: 'https://vantik.example/anime/5',
    alternateName: [
      'Keepers of the Misty Harbour',
      'Kiri no Minato no Mamoribito',
      '霧の港の守り人',
      'Маяк',
    ],
    image: 'https://images.example/posters/1.webp',
    genre: ['Adventure', 'Fantasy'],
    datePublished: '2024',
    numberOfEpisodes: 12,
    productionCompany: [{ '@type': 'Organization', name: 'Студия «Маяк»' }],
  })
  // An OVA maps to `CreativeWork`, which gets neither property; a film gets the company but no
  // episode count.
  expect(entity({ format: 'OVA' })).not.toHaveProperty('productionCompany')
  expect(entity({ format: 'OVA' })).not.toHaveProperty('numberOfEpisodes')
  expect(entity({ format: 'MOVIE' })).toHaveProperty('productionCompany')
  expect(entity({ format: 'MOVIE' })).not.toHaveProperty('numberOfEpisodes')
})
