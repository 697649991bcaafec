/*
 * Turns unknown server replies of the catalogue into typed values. Each function pairs a
 * contract's validator with the Russian message for a reply that does not fit, and leaves the
 * check itself to `requireValid`. Callers pass the raw body and use only the returned value, so
 * the types hold from there on. The reply with similar titles is also compared with the title that
 * was asked for.
 */
import { type AnimeResponse, validateAnimeSummaryList } from '@/shared/contracts/anime.contract'
import {
  type AnimeDetailResponse,
  validateAnimeDetail,
} from '@/shared/contracts/anime-detail.contract'
import {
  type AnimeThemeCountResponse,
  type CatalogYearResponse,
  type SimilarAnimeResponse,
  validateAnimeThemeCounts,
  validateCatalogYears,
  validateSimilarAnime,
} from '@/shared/contracts/collections.contract'
import {
  type AnimeExploreResponse,
  validateAnimeExplore,
} from '@/shared/contracts/discovery.contract'
import {
  type NewEpisodeResponse,
  validateNewEpisodes,
} from '@/shared/contracts/new-episodes.contract'
import { requireValid } from '@/shared/contracts/require-valid'

export function requireAnimeList(value: unknown): AnimeResponse[] {
  return requireValid(value, validateAnimeSummaryList, 'Некорректный ответ списка аниме')
}

export function requireAnimeDetail(value: unknown): AnimeDetailResponse {
  return requireValid(value, validateAnimeDetail, 'Некорректный ответ страницы аниме')
}

export function requireNewEpisodes(value: unknown): NewEpisodeResponse[] {
  return requireValid(value, validateNewEpisodes, 'Некорректный ответ расписания эпизодов')
}

export function requireAnimeExplore(value: unknown): AnimeExploreResponse {
  return requireValid(value, validateAnimeExplore, 'Некорректный ответ связанных аниме')
}

export function requireAnimeThemeCounts(value: unknown): AnimeThemeCountResponse[] {
  return requireValid(value, validateAnimeThemeCounts, 'Некорректный ответ списка тем аниме')
}

export function requireCatalogYears(value: unknown): CatalogYearResponse[] {
  return requireValid(value, validateCatalogYears, 'Некорректный ответ списка годов каталога')
}

export function requireSimilarAnime(value: unknown, animeId: number): SimilarAnimeResponse {
  const similar = requireValid(value, validateSimilarAnime, 'Некорректный ответ похожих аниме')
  // The validator sees only the reply, so it cannot tell that a well-formed one belongs to another
  // title. If 5 was requested and `anime.id` is 7, this throws; if it is 5, the value is returned.
  if (similar.anime.id !== animeId) {
    throw new TypeError('Сервер вернул похожие аниме другого тайтла')
  }
  return similar
}
