/*
 * Turns the source token of an episode into something playable. The token is looked up in the same
 * catalog that the player receives, so a blocked title or an unknown provider fails here with the
 * same errors.
 */
import type { PlayerSource } from '@/shared/contracts/player-catalog.contract'
import { ApiError } from '../api'
import { catalog } from '../catalog/catalog'
import type { World } from '../state-and-clock'
import { multiAudioStream, multiAudioVideos } from './multi-audio-streams'
import { playerCatalog, requireProvider } from './player-catalog'

/** The episode that a source token refers to. */
export function findEpisode(world: World, token: string) {
  // Only the first two parts are read here, the provider and the title's id. The whole token is
  // compared further down.
  const [name, animeId] = token.split('/')
  const provider = requireProvider(name)
  const title = catalog(world).require(Number(animeId))
  const seasons = playerCatalog(world, title, provider).translations.flatMap(
    ({ seasons }) => seasons,
  )
  for (const season of seasons) {
    const episode = season.episodes.find(({ source_token }) => source_token === token)
    if (episode) return { provider, title, season, episode }
  }
  throw new ApiError(404, 'NOT_FOUND')
}

/** The video of an episode: always the same sample video. */
export function playerSource(world: World, token: string): PlayerSource {
  const { provider, title, episode } = findEpisode(world, token)
  // Only the embedded release takes its source ids from the inventory. Other releases of the same
  // title have hashed ids, find no match and get the sample files.
  const video = multiAudioVideos(title.summary.id)?.find(
    ({ source_id }) => source_id === episode.source_id,
  )
  if (video) return multiAudioStream(video)
  if (provider === 'kodik') {
    const stream = { quality: 'original', src: '/media/film.m3u8', format: 'hls' as const }
    return { kind: 'direct', sources: [stream] }
  }
  const sources = ['720', '360'].map((quality) => ({
    quality,
    src: `/media/film-${quality}.mp4`,
    format: 'mp4' as const,
  }))
  return { kind: 'direct', sources }
}
