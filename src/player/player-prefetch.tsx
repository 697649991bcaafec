import { useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { usePlaybackPositionsQuery } from './progress/position/use-playback-positions-query'
import { defaultProvider } from './providers/player-providers'
import { playerCatalogQueryOptions } from './sources/player-catalog-api'

/**
 * Prefetches the player's first requests while its script or the title's data is still loading. Rendered in the
 * player's place, so that the responses are dropped when the viewer leaves.
 */
export function PlayerPrefetch({ animeId }: { animeId: number }) {
  const client = useQueryClient()
  const { status } = useAuthSession()
  const positions = usePlaybackPositionsQuery(animeId)
  const isKnown = status === 'guest' || positions.isSuccess
  const provider = positions.data ?? defaultProvider
  useEffect(() => {
    if (isKnown) void client.prefetchQuery(playerCatalogQueryOptions(animeId, provider))
  }, [client, animeId, isKnown, provider])
  return null
}
