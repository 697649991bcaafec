/*
 * Checks untyped lists of titles and of new episodes against their contracts. One invalid item
 * rejects the whole list of titles, so callers never get a partly valid one.
 */
import { type AnimeResponse, validateAnimeSummaryList } from '@/shared/contracts/anime.contract'
import {
  type NewEpisodeResponse,
  validateNewEpisodes,
} from '@/shared/contracts/new-episodes.contract'
import { requireValid } from '@/shared/contracts/require-valid'

export function requireAnimeList(value: unknown): AnimeResponse[] {
  return requireValid(value, validateAnimeSummaryList, 'Некорректный ответ списка аниме')
}

export function requireNewEpisodes(value: unknown): NewEpisodeResponse[] {
  return requireValid(value, validateNewEpisodes, 'Некорректный ответ расписания эпизодов')
}
