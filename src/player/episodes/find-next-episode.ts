import type { PlayerEpisode, PlayerSeason } from '@/shared/contracts/player-catalog.contract'
import { parseEpisodeNumber } from './episode-labels'

export interface NextEpisode {
  episode: PlayerEpisode
  episodeIndex: number
  seasonIndex: number
  seasonNumber: string
}

/** The current episode's position in its release. */
export interface EpisodeLocation {
  seasons: readonly PlayerSeason[]
  selectedSeason: number
  selectedEpisode: number
  /** Whether several recordings of an episode count as one. */
  groupRecordings: boolean
}

/**
 * All recordings of the next episode. Null when the numbers are ambiguous: after a gap, the next episode is missing,
 * and the one after the gap isn't it.
 */
export function findNextEpisode(
  episodeIndex: number,
  seasonIndex: number,
  seasons: readonly PlayerSeason[],
  firstOnly: boolean,
): NextEpisode[] | null {
  const current = parseEpisodeNumber(seasons[seasonIndex]?.episodes[episodeIndex]?.number)
  if (!current) return null
  const numbered = numberedEpisodes(seasons, seasonIndex)
  if (!numbered) return null
  const following = numbered.filter(({ number }) => number === current + 1)
  const hasLaterEpisode = numbered.some(({ number }) => number > current)
  const next = hasLaterEpisode
    ? following
    : numberedEpisodes(seasons, seasonIndex + 1)?.filter(({ number }) => number === 1)
  if (!next?.length) return null
  return next.slice(0, firstOnly ? 1 : undefined).map(({ candidate }) => candidate)
}

/** Null when there is no such season, or one of its numbers can't be parsed. */
function numberedEpisodes(seasons: readonly PlayerSeason[], seasonIndex: number) {
  const season = seasons[seasonIndex]
  if (!season) return null
  const numbered: { number: number; candidate: NextEpisode }[] = []
  for (const [episodeIndex, episode] of season.episodes.entries()) {
    const number = parseEpisodeNumber(episode.number)
    if (!number) return null
    const seasonNumber = season.number
    numbered.push({ number, candidate: { episode, episodeIndex, seasonIndex, seasonNumber } })
  }
  return numbered
}
