import type {
  PlayerEpisode,
  PlayerSelection,
  PlayerTranslation,
} from '@/shared/contracts/player-catalog.contract'

/** Indices into the list of releases. They are valid for that list only: what is stored is the selection. */
export interface CatalogIndices {
  translation: number
  season: number
  episode: number
}

export const catalogStartIndices: CatalogIndices = { translation: 0, season: 0, episode: 0 }

/** Throws if the list has changed since the selection and lacks the item. */
export function requireAt<Item>(list: readonly Item[], index: number): Item {
  const item = list[index]
  if (item === undefined) {
    throw new RangeError('Выбранные координаты отсутствуют в каталоге плеера')
  }
  return item
}

/** The episode at these indices, and the selection that identifies it. */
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

/** Null also when the selection matches two episodes, since it is ambiguous then. */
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
