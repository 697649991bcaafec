/*
 * Passes response bodies of unknown shape through the validators of their contracts and hands them
 * on as typed values.
 */
import {
  type AnimeThemeCountResponse,
  type CatalogYearResponse,
  type SimilarAnimeResponse,
  validateAnimeThemeCounts,
  validateCatalogYears,
  validateSimilarAnime,
} from '@/shared/contracts/collections.contract'
import { requireValid } from '@/shared/contracts/require-valid'

export function requireAnimeThemeCounts(value: unknown): AnimeThemeCountResponse[] {
  return requireValid(value, validateAnimeThemeCounts, 'Некорректный ответ списка тем аниме')
}

export function requireCatalogYears(value: unknown): CatalogYearResponse[] {
  return requireValid(value, validateCatalogYears, 'Некорректный ответ списка годов каталога')
}

export function requireSimilarAnime(value: unknown, animeId: number): SimilarAnimeResponse {
  const similar = requireValid(value, validateSimilarAnime, 'Некорректный ответ похожих аниме')
  // A well-formed answer can still belong to another title. If 42 was requested and `anime.id` is
  // 43, it's rejected here and isn't cached under the key of 42.
  if (similar.anime.id !== animeId) {
    throw new TypeError('Сервер вернул похожие аниме другого тайтла')
  }
  return similar
}
