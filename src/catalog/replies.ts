import { type AnimeResponse, validateAnimeSummaryList } from '@/shared/contracts/anime.contract'
import {
  type AnimeDetailResponse,
  validateAnimeDetail,
} from '@/shared/contracts/anime-detail.contract'
import { requireValid } from '@/shared/contracts/require-valid'

export function requireAnimeList(value: unknown): AnimeResponse[] {
  return requireValid(value, validateAnimeSummaryList, 'Некорректный ответ списка аниме')
}

export function requireAnimeDetail(value: unknown): AnimeDetailResponse {
  return requireValid(value, validateAnimeDetail, 'Некорректный ответ страницы аниме')
}
