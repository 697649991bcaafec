import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef } from 'react'
import { animeKeys } from '@/shared/api/queries/query-keys'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import type { PlayerCatalog } from '@/shared/contracts/player-catalog.contract'
import { prepareEmbeddedAudio } from '../audio-inventory/use-embedded-audio'
import { playerProviders } from '../providers/player-providers'
import { fetchPlayerCatalog } from '../sources/player-catalog-api'

type AiringAnime = Pick<AnimeDetailResponse, 'id' | 'next_episode'>

/** Gives an open player the episode that has come out meanwhile, as soon as the title's record tells of it. */
export function useReleasedEpisodes({ id, next_episode: next }: AiringAnime): void {
  const client = useQueryClient()
  const awaited = useRef(next?.episode_number)
  useEffect(() => {
    if (awaited.current === next?.episode_number) return
    awaited.current = next?.episode_number
    const controller = new AbortController()
    // Without it the player stays as it is, and knows the episode when it is opened next.
    refetchCatalogs(client, id, controller.signal).catch(() => {})
    return () => controller.abort()
  }, [client, id, next?.episode_number])
}

/** In the background: a player whose catalogue loads steps aside, and would stop the film. */
async function refetchCatalogs(
  client: QueryClient,
  animeId: number,
  signal: AbortSignal,
): Promise<void> {
  for (const { provider } of playerProviders) {
    const key = animeKeys.player(animeId, provider)
    const known = client.getQueryData<PlayerCatalog>(key)
    if (!known) continue
    const catalog = await fetchPlayerCatalog(animeId, provider, signal)
    keepTokens(known, catalog)
    await prepareEmbeddedAudio(client, catalog, signal)
    client.setQueryData(key, catalog)
  }
}

/** A server may name the same video by another token each time: with a new one the film would load anew. */
function keepTokens(known: PlayerCatalog, newer: PlayerCatalog): void {
  const tokens = new Map(
    episodesOf(known).map(({ source_id, source_token }) => [source_id, source_token]),
  )
  for (const episode of episodesOf(newer)) {
    episode.source_token = tokens.get(episode.source_id) ?? episode.source_token
  }
}

const episodesOf = ({ translations }: PlayerCatalog) =>
  translations.flatMap(({ seasons }) => seasons.flatMap(({ episodes }) => episodes))
