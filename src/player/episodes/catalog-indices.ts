import type {
  PlayerEpisode,
  PlayerSelection,
  PlayerTranslation,
} from '@/shared/contracts/player-catalog.contract'

/** A place in the list of releases. It holds for that list only: what is remembered is the selection. */
export interface CatalogIndices {
  translation: number
  season: number
  episode: number
}

export const catalogStartIndices: CatalogIndices = { translation: 0, season: 0, episode: 0 }

/** The item at a chosen place; a list that has changed since the choice may lack it. */
export function requireAt<Item>(list: readonly Item[], index: number): Item {
  const item = list[index]
  if (item === undefined) {
    throw new RangeError('Выбранные координаты отсутствуют в каталоге плеера')
  }
  return item
}

/** The episode at a place, and by what it is remembered. */
export function selectionAt(
  indices: CatalogIndices,
  releases: readonly PlayerTranslation[],
): { source: PlayerSelection; episode: PlayerEpisode } {
  const release = requireAt(releases, indices.translation)
  const season = requireAt(release.seasons, indices.season)
  const episode = requireAt(season.episodes, indices.episode)
  const source = {
    source_id: episode.source_id,
    season_number: season.number,
    episode_number: episode.number,
  }
  return { source, episode }
}

/** Null also when the episode stands in two places: then neither is the one that was meant. */
export function locateSelection(
  selection: PlayerSelection | null,
  releases: readonly PlayerTranslation[],
): CatalogIndices | null {
  if (!selection) return null
  let found: CatalogIndices | null = null
  for (const [translation, { seasons }] of releases.entries()) {
    for (const [season, { number, episodes }] of seasons.entries()) {
      if (number !== selection.season_number) continue
      for (const [episode, candidate] of episodes.entries()) {
        if (candidate.source_id !== selection.source_id) continue
        if (candidate.number !== selection.episode_number) continue
        if (found) return null
        found = { translation, season, episode }
      }
    }
  }
  return found
}
