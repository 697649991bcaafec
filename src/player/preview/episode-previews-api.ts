/*
 * Requests an anime's episode stills and passes them on only if they fit the contract, belong to
 * the requested anime and lie in the expected image folder. The query hook caches the result per
 * anime.
 */
import { useQuery } from '@tanstack/react-query'
import { requireAnimeId } from '@/catalog/api/anime-id'
import { apiClient } from '@/shared/api/http/api-client'
import { withoutToast } from '@/shared/api/http/request-options'
import { animeKeys } from '@/shared/api/queries/query-keys'
import {
  type EpisodePreviewsResponse,
  validateEpisodePreviews,
} from '@/shared/contracts/episode-previews.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { tmdbImageOrigin } from '@/shared/env'
import { cacheBriefly } from '../common/query-caching'

/** Throws if an image isn't from the expected host. */
export async function fetchEpisodePreviews(
  animeId: number,
  signal?: AbortSignal,
): Promise<EpisodePreviewsResponse> {
  const path = `/anime/${requireAnimeId(animeId)}/episode-previews`
  const problem = 'Некорректный каталог превью серий'
  const response = await apiClient.get(path, withoutToast({ signal }))
  const previews = requireValid(response, validateEpisodePreviews, problem)
  // The path after the origin matters: a bare origin would also match a longer host name that
  // begins with it.
  const folder = `${tmdbImageOrigin()}/t/p/`
  // The shape was checked above, so the episodes can be read here; an empty list passes.
  if (
    previews.anime_id !== animeId ||
    !previews.episodes.every(({ url }) => url.startsWith(folder))
  ) {
    throw new TypeError(problem)
  }
  return previews
}

export function useEpisodePreviews(animeId: number) {
  return useQuery({
    ...cacheBriefly,
    queryKey: animeKeys.episodePreviews(animeId),
    // Passing the signal on lets the query cancel a request that is no longer needed.
    queryFn: ({ signal }) => fetchEpisodePreviews(animeId, signal),
  })
}
