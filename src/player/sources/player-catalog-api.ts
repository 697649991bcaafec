import { queryOptions } from '@tanstack/react-query'
import { ApiProtocolError } from '@/shared/api/errors/api-errors'
import { apiClient } from '@/shared/api/http/api-client'
import { withoutCache, withoutToast } from '@/shared/api/http/request-options'
import { animeKeys } from '@/shared/api/queries/query-keys'
import type { Check } from '@/shared/contracts/check'
import {
  type PlayerCatalog,
  type PlayerProvider,
  type PlayerSource,
  validatePlayerCatalog,
  validatePlayerSource,
} from '@/shared/contracts/player-catalog.contract'

/** The player treats invalid responses like any other server error. */
function requireResponse<Body>(value: unknown, check: Check<Body>, problem: string): Body {
  if (!check(value)) throw new ApiProtocolError(200, new TypeError(problem))
  return value
}

export async function fetchPlayerCatalog(
  animeId: number,
  provider: PlayerProvider,
  signal: AbortSignal,
): Promise<PlayerCatalog> {
  const query = `anime_id=${animeId}&provider=${provider}&include_studio=true`
  return requireResponse(
    await apiClient.get(`/anime/player?${query}`, withoutToast({ signal })),
    validatePlayerCatalog,
    'Invalid player catalog response',
  )
}

/** All releases of a title from one provider. */
export function playerCatalogQueryOptions(animeId: number, provider: PlayerProvider) {
  return queryOptions({
    queryKey: animeKeys.player(animeId, provider),
    queryFn: ({ signal }) => fetchPlayerCatalog(animeId, provider, signal),
    // Refetched after a reconnect only if it is missing: the player unmounts while its catalogue loads, so a short
    // connection loss would stop the video.
    refetchOnReconnect: ({ state }) => state.data === undefined,
  })
}

/** Resolves an episode's token to its video source. */
export async function resolvePlayerSource(
  sourceToken: string,
  signal?: AbortSignal,
): Promise<PlayerSource> {
  const path = `/anime/player/source?source_token=${encodeURIComponent(sourceToken)}`
  return requireResponse(
    await apiClient.get(path, withoutCache({ signal })),
    validatePlayerSource,
    'Invalid player source response',
  )
}
