/*
 * Tests the checks that responses pass before the app uses them: lists, a title's page and similar
 * titles. Valid input is compared with toBe, which proves that the checks return the object itself
 * and not a copy. The tables of rejected input start from valid samples and spoil one thing per
 * row, so a failure can be traced to that rule.
 */
import { describe, expect, test } from 'vitest'
import { sampleAnime, sampleAnimeDetail } from '@/shared/contracts/anime-sample'
import { requireAnimeDetail } from './anime-detail-responses'
import { requireAnimeList } from './anime-list-responses'
import { requireSimilarAnime } from './collection-responses'

const anime = sampleAnime()
/**
 * Removes the key altogether, which is not the same as null: a nullable field must still be
 * present.
 */
const { mal_id: _, ...withoutMalId } = anime

describe('a list of titles', () => {
  test('returns the same object', () => {
    // These values are unusual but accepted: the same title twice, no rating, zero episodes, a
    // negative year and an empty title.
    const list = [anime, anime, { ...anime, rating: null, episodes: 0, year: -3, title: '' }]
    expect(requireAnimeList(list)).toBe(list)
  })

  // Each bad item is placed after a valid one, to show that one of them is enough to reject the
  // list.
  test.each<[string, unknown]>([
    ['a nullable field left out', withoutMalId],
    ['a field that only related titles have', { ...anime, relation_type: 'SEQUEL' }],
    ['an identifier written as text', { ...anime, id: '12' }],
    ['a rating above ten', { ...anime, rating: 10.01 }],
    ['a format in lower case', { ...anime, format: 'tv' }],
    ['a genre that is null', { ...anime, genres: ['Action', null] }],
    ['a picture without height', { ...anime, image_dimensions: { width: 300, height: 0 } }],
  ])('is rejected as a whole for %s', (_name, item) =>
    expect(() => requireAnimeList([anime, item])).toThrow(TypeError),
  )
})

describe("a title's page", () => {
  const detail = sampleAnimeDetail()

  test('returns the same object', () => {
    expect(requireAnimeDetail(detail)).toBe(detail)
  })

  // The relations of the sample are valid where they are, but carry a kind that a recommendation
  // must not have.
  test.each<[string, object]>([
    ['a theme named twice', { themes: ['magic', 'magic'] }],
    ['a theme outside the vocabulary', { themes: ['Magic'] }],
    ['a relation without its kind', { relations: [anime] }],
    ['a recommendation with one', { recommendations: detail.relations }],
    ['a year of three digits', { period: { year: 999, season: 'zima' } }],
    [
      'a next episode without its hour',
      { next_episode: { episode_number: 8, released_at: '2026-03-01' } },
    ],
    ['a trailer without identifier', { trailer: { site: 'youtube', id: '' } }],
    ['a flag given as a number', { has_video: 1 }],
  ])('is rejected for %s', (_name, change) =>
    expect(() => requireAnimeDetail({ ...detail, ...change })).toThrow(TypeError),
  )
})

test('similar titles are validated, then compared with the requested title', () => {
  // A shared genre may be repeated here, whereas a theme named twice on a title's page is
  // rejected.
  const item = { ...anime, shared_genres: ['Fantasy', 'Fantasy'], shared_themes: ['magic'] }
  const similar = { anime, items: Array(6).fill(item) }
  expect(requireSimilarAnime(similar, 1)).toBe(similar)
  expect(() => requireSimilarAnime(similar, 2)).toThrow(
    'Сервер вернул похожие аниме другого тайтла',
  )
  // This input breaks both rules, with five items and the wrong id. The error about the contract
  // shows that validation runs before the ids are compared.
  expect(() => requireSimilarAnime({ anime, items: Array(5).fill(item) }, 2)).toThrow(
    'Некорректный ответ похожих аниме',
  )
})
