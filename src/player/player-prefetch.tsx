import { useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { usePlaybackPositionsQuery } from './progress/position/use-playback-positions-query'
import { defaultProvider } from './providers/player-providers'
import { playerCatalogQueryOptions } from './sources/player-catalog-api'

/**
 * Reads what the player asks for first, while its script or the title itself is still on the way. It stands where
 * the player will: what it has read is dropped when neither of them is there.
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
