/*
 * Builds a title's summary and its full record from fixed data, varying only the id. The detail
 * sample spreads the summary sample and reuses it for related titles.
 */
import type { AnimeResponse } from './anime.contract'
import type { AnimeDetailResponse } from './anime-detail.contract'

// Valid records for tests and measurements.

export function sampleAnime(id = 1): AnimeResponse {
  // Each call returns new objects and arrays, so a test can change one sample without affecting
  // another.
  return {
    id,
    title: 'Хранители туманной гавани',
    title_en: 'Keepers of the Misty Harbour',
    title_romaji: 'Kiri no Minato no Mamoribito',
    title_native: '霧の港の守り人',
    genres: ['Adventure', 'Fantasy'],
    tags: ['Море', 'Маяк'],
    rating: 8.4,
    year: 2024,
    episodes: 12,
    episodes_released: 7,
    synopsis: 'Смотритель маяка находит на берегу карту города, которого нет.',
    image: 'https://images.example/posters/1.webp',
    format: 'TV',
    banner_image: null,
    image_dimensions: { width: 600, height: 900 },
    banner_dimensions: null,
    image_position: null,
    banner_position: null,
    status: 'RELEASING',
    shikimori_id: null,
    mal_id: 71,
  }
}

/**
 * The values sit on edges of the schema: the same recommendation appears twice, and the trailer's
 * id is one code point that takes two UTF-16 units. The next episode, 8, follows the 7 released
 * ones of the summary.
 */
export function sampleAnimeDetail(id = 1): AnimeDetailResponse {
  return {
    ...sampleAnime(id),
    russian_description: null,
    synonyms: [],
    has_video: true,
    indexable: true,
    next_episode: { episode_number: 8, released_at: '2026-03-01T12:00:00Z' },
    studios: ['Студия «Маяк»'],
    trailer: { site: 'youtube', id: '𠮷' },
    relations: [{ ...sampleAnime(2), relation_type: 'SEQUEL' }],
    recommendations: [sampleAnime(3), sampleAnime(3)],
    themes: ['magic', 'gods'],
    period: { year: 2024, season: null },
    has_similar_page: false,
  }
}
