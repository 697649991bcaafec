import type { PlayerSelection, PlayerTranslation } from '@/shared/contracts/player-catalog.contract'
import { releaseDisplayName } from '../dubs/dub-names'
import { type PlayerPosition, positionToSelection } from '../terms/player-media'
import { catalogStartIndices, locateSelection, requireAt, selectionAt } from './catalog-indices'
import { findNextEpisode } from './find-next-episode'

/** Where the viewer was with another provider, and in which of its releases. */
export interface PlaceLeft {
  position: PlayerPosition
  release: PlayerTranslation
}

/** What is known of the viewer's way through a title. */
export interface KnownPlaces {
  left: PlaceLeft | null
  /** Where to go on watching with this provider. */
  saved: PlayerPosition | null
  /** The episode that was seen to its end last. */
  finished: PlayerSelection | null
}

/** Null when there is nothing to watch. A place that is known but gone is never replaced by a guess. */
export function placeToBegin(
  known: KnownPlaces,
  releases: readonly PlayerTranslation[],
): PlayerPosition | null {
  return (
    findAgain(known, releases) ??
    known.saved ??
    episodeAfter(known.finished, releases) ??
    (releases.length > 0 ? startOf(selectionAt(catalogStartIndices, releases).source) : null)
  )
}

export function startOf(selection: PlayerSelection): PlayerPosition {
  return {
    sourceId: selection.source_id,
    seasonNumber: selection.season_number,
    episodeNumber: selection.episode_number,
    currentTime: 0,
  }
}

const countsByTitle = (release: PlayerTranslation) => release.episode_numbering === 'title'

/**
 * The place that the viewer has left as this provider has it: in the dub that they heard here last, else in the one that
 * they come from. Null when the providers' numbers don't compare.
 */
function findAgain(
  { left, saved, finished }: KnownPlaces,
  releases: readonly PlayerTranslation[],
): PlayerPosition | null {
  const comparable = releases.filter(countsByTitle)
  if (!left || !countsByTitle(left.release) || comparable.length === 0) return null
  const { position, release } = left
  const last = locateSelection(saved ? positionToSelection(saved) : finished, comparable)
  const heardHere = comparable.filter((_, index) => index === last?.translation)
  const sameDub = comparable.filter(
    (other) =>
      other.type === release.type && releaseDisplayName(other) === releaseDisplayName(release),
  )
  const places = [...heardHere, ...sameDub, ...comparable].flatMap(({ seasons }) =>
    seasons.flatMap(({ number, episodes }) =>
      episodes
        .filter((episode) => episode.number === position.episodeNumber)
        .map(({ source_id }) => ({ ...position, sourceId: source_id, seasonNumber: number })),
    ),
  )
  // Providers divide a title into seasons in their own ways.
  const inSameSeason = places.find(({ seasonNumber }) => seasonNumber === position.seasonNumber)
  return inSameSeason ?? places[0] ?? position
}

/** Where one goes on after an episode: with the next one in the same dub or, as long as there is none, with itself. */
function episodeAfter(
  selection: PlayerSelection | null,
  releases: readonly PlayerTranslation[],
): PlayerPosition | null {
  const place = locateSelection(selection, releases)
  if (!place) return null
  const { seasons } = requireAt(releases, place.translation)
  const [next] = findNextEpisode(place.episode, place.season, seasons, true) ?? []
  if (!next) return selection && startOf(selection)
  const { episode, seasonNumber } = next
  return startOf({
    source_id: episode.source_id,
    season_number: seasonNumber,
    episode_number: episode.number,
  })
}
