/*
 * Loads a title's episode metadata and passes it on only if it fits the contract and belongs to
 * the requested title and MAL id. The hook runs this fetch as a query, with both ids in its key,
 * so that another MAL id isn't answered from the old entry. A rejected answer reaches the caller
 * as the query's error.
 */
import { useQuery } from '@tanstack/react-query'
import { requireAnimeId } from '@/catalog/api/anime-id'
import { apiClient } from '@/shared/api/http/api-client'
import { withoutToast } from '@/shared/api/http/request-options'
import { animeKeys } from '@/shared/api/queries/query-keys'
import {
  type EpisodeMetadataResponse,
  validateEpisodeMetadata,
} from '@/shared/contracts/episode-metadata.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { cacheBriefly } from '../common/query-caching'

/** The title's filler episodes. Rejects data for another MAL id than the page's own, since its numbers could differ. */
export async function fetchEpisodeMetadata(
  animeId: number,
  malId: number | null,
  signal?: AbortSignal,
): Promise<EpisodeMetadataResponse> {
  const path = `/anime/${requireAnimeId(animeId)}/episode-metadata`
  // Null stands for a title without a link and is allowed; 0, -1 or 1.5 throw before any request
  // is sent.
  if (malId !== null && !(Number.isSafeInteger(malId) && malId > 0)) {
    throw new TypeError('Некорректная ссылка MAL')
  }
  const problem = 'Некорректный каталог меток серий'
  const response = await apiClient.get(path, withoutToast({ signal }))
  const metadata = requireValid(response, validateEpisodeMetadata, problem)
  if (metadata.anime_id !== animeId) throw new TypeError(problem)
  // Null is compared like any id, so an answer that has gained or lost its link is refused too.
  if (metadata.mal_id !== malId) {
    throw new TypeError('Привязка тайтла изменилась. Обновите страницу.')
  }
  return metadata
}

export function useEpisodeMetadata(animeId: number, malId: number | null, enabled: boolean) {
  return useQuery({
    ...cacheBriefly,
    queryKey: animeKeys.episodeMetadata(animeId, malId),
    queryFn: ({ signal }) => fetchEpisodeMetadata(animeId, malId, signal),
    enabled,
  })
}
