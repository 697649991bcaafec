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

/** To the player a reply of a wrong shape is a failure of the server, like any other. */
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

/** Every release of a title that one provider offers. */
export function playerCatalogQueryOptions(animeId: number, provider: PlayerProvider) {
  return queryOptions({
    queryKey: animeKeys.player(animeId, provider),
    queryFn: ({ signal }) => fetchPlayerCatalog(animeId, provider, signal),
    // Read again once the network is back only if it is missing: the player steps aside while its catalogue loads, and a
    // train's tunnel must not stop the episode.
    refetchOnReconnect: ({ state }) => state.data === undefined,
  })
}

/** Where and how the video of an episode is fetched, by the token that its catalogue gives. */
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
