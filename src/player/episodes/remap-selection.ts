import type { PlayerSelection, PlayerTranslation } from '@/shared/contracts/player-catalog.contract'
import { isGroupableRelease } from '../dubs/dub-names'
import { type CatalogIndices, locateSelection, requireAt, selectionAt } from './catalog-indices'

/** Why the viewer has to choose: the episode is unknown, the release lacks it, or it has several recordings of it. */
export type SelectionChoice = 'episode' | 'unavailable' | 'recording'

/**
 * Whether the indices point to the current episode, perhaps in another dub: then playback continues at the same
 * position. Only numbers that count over the whole title can be compared.
 */
export function isSameEpisode(
  current: PlayerSelection | null,
  indices: CatalogIndices,
  releases: readonly PlayerTranslation[],
): boolean {
  const located = locateSelection(current, releases)
  if (
    !current ||
    !located ||
    !haveTitleNumbering(releases, located.translation, indices.translation)
  ) {
    return false
  }
  const { source } = selectionAt(indices, releases)
  return (
    source.season_number === current.season_number &&
    source.episode_number === current.episode_number
  )
}

const haveTitleNumbering = (releases: readonly PlayerTranslation[], ...indices: number[]) =>
  indices.every((index) => requireAt(releases, index).episode_numbering === 'title')

interface RemappedSelection {
  indices: CatalogIndices
  /** Set when the indices are only a suggestion. */
  choice: SelectionChoice | null
}

/** Finds the current episode in another release. */
export function remapSelectionForRelease(
  current: PlayerSelection | null,
  releases: readonly PlayerTranslation[],
  translation: number,
): RemappedSelection {
  const target = requireAt(releases, translation)
  const located = locateSelection(current, releases)
  if (located?.translation === translation) return { indices: located, choice: null }

  const first = { translation, season: 0, episode: 0 }
  selectionAt(first, releases)
  if (!current || !located || !haveTitleNumbering(releases, located.translation, translation)) {
    return { indices: first, choice: 'episode' }
  }

  const [same, ...others] = target.seasons.flatMap((season, seasonIndex) =>
    season.number === current.season_number
      ? season.episodes.flatMap((episode, episodeIndex) =>
          episode.number === current.episode_number
            ? [{ translation, season: seasonIndex, episode: episodeIndex }]
            : [],
        )
      : [],
  )
  if (!same) return { indices: first, choice: 'unavailable' }
  const anyWillDo = others.length === 0 || isGroupableRelease(target)
  return { indices: same, choice: anyWillDo ? null : 'recording' }
}
