/*
 * Turns playback history items into entries and derives from them what a card shows: the
 * percentage watched and the name of the last episode. An entry carries a label made from the
 * episode number, so there is a name even without a catalog. It also keeps the playback record,
 * whose source id later picks the matching release.
 */
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type {
  PlaybackHistoryItem,
  PlaybackPositionResponse,
} from '@/shared/contracts/playback-positions.contract'
import type { PlayerCatalog } from '@/shared/contracts/player-catalog.contract'

/** A title that the viewer has started, with their playback position. */
export interface ContinueWatchingEntry {
  anilistId: number
  anime: AnimeResponse
  playback: PlaybackPositionResponse
  /** A fallback by episode number. */
  episodeLabel: string
  currentTime: number
  duration: number | null
}

export function toContinueWatchingEntry(item: PlaybackHistoryItem): ContinueWatchingEntry {
  const { anime, playback } = item
  const { episode_number, current_time_seconds, duration_seconds } = playback.position
  return {
    anilistId: anime.id,
    anime,
    playback,
    episodeLabel: `Серия ${episode_number}`,
    currentTime: current_time_seconds,
    duration: duration_seconds,
  }
}

export function watchedPercent({ currentTime, duration }: ContinueWatchingEntry): number {
  // A position past the end is capped: 700 of 500 seconds gives 140, so the result is 100.
  return duration === null ? 0 : Math.min((currentTime / duration) * 100, 100)
}

interface EpisodeDescription {
  season: string | null
  episode: string
}

/** Names the episode as in the release that the viewer was watching. */
export function describeContinueWatchingEpisode(
  entry: ContinueWatchingEntry,
  catalog: PlayerCatalog | null,
): EpisodeDescription {
  const { source_id, season_number, episode_number } = entry.playback.position
  const fallback = { season: null, episode: entry.episodeLabel }
  for (const { seasons } of catalog?.translations ?? []) {
    const season = seasons.find(({ number }) => number === season_number)
    // The source id must match as well as the numbers, since several releases can hold the same
    // episode under different labels.
    const episode = season?.episodes.find(
      ({ number, source_id: source }) => number === episode_number && source === source_id,
    )
    if (!episode) continue
    // Empty seasons don't count: with one filled season and one empty the count is 1, and the
    // season isn't named.
    const hasSeveralSeasons = seasons.filter(({ episodes }) => episodes.length > 0).length > 1
    return {
      season: hasSeveralSeasons ? `Сезон ${season_number}` : null,
      episode: episode.display_label ?? entry.episodeLabel,
    }
  }
  return fallback
}
