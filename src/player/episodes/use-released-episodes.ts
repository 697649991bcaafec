import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef } from 'react'
import { animeKeys } from '@/shared/api/queries/query-keys'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import type { PlayerCatalog } from '@/shared/contracts/player-catalog.contract'
import { prepareEmbeddedAudio } from '../audio-inventory/use-embedded-audio'
import { playerProviders } from '../providers/player-providers'
import { fetchPlayerCatalog } from '../sources/player-catalog-api'

type AiringAnime = Pick<AnimeDetailResponse, 'id' | 'next_episode'>

/** Adds a newly released episode to an open player, as soon as the title's data mentions it. */
export function useReleasedEpisodes({ id, next_episode: next }: AiringAnime): void {
  const client = useQueryClient()
  const awaited = useRef(next?.episode_number)
  useEffect(() => {
    if (awaited.current === next?.episode_number) return
    awaited.current = next?.episode_number
    const controller = new AbortController()
    // A failure is harmless: the player loads the new episode when it is next opened.
    refetchCatalogs(client, id, controller.signal).catch(() => {})
    return () => controller.abort()
  }, [client, id, next?.episode_number])
}

/** Refetches in the background: the player unmounts while its catalogue is loading, which would stop the video. */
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

/** The server may return a new token for the same video each time. Keeping the old one prevents a reload. */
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
