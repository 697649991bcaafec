/*
 * Checks untyped responses about a single title and about related titles against their contracts.
 * A valid value comes back typed, and an invalid one throws with a text that names the response.
 */
import {
  type AnimeDetailResponse,
  validateAnimeDetail,
} from '@/shared/contracts/anime-detail.contract'
import {
  type AnimeExploreResponse,
  validateAnimeExplore,
} from '@/shared/contracts/discovery.contract'
import { requireValid } from '@/shared/contracts/require-valid'

export function requireAnimeDetail(value: unknown): AnimeDetailResponse {
  return requireValid(value, validateAnimeDetail, 'Некорректный ответ страницы аниме')
}

export function requireAnimeExplore(value: unknown): AnimeExploreResponse {
  return requireValid(value, validateAnimeExplore, 'Некорректный ответ связанных аниме')
}
