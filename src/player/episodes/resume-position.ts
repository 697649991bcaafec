import type { PlaybackPosition } from '@/shared/contracts/playback-positions.contract'
import type {
  PlayerProvider,
  PlayerSelection,
  PlayerTranslation,
} from '@/shared/contracts/player-catalog.contract'
import type { PlayerPosition } from '../common/player-media'
import { releaseDisplayName } from '../dubs/dub-names'
import { catalogStartIndices, locateSelection, requireAt, selectionAt } from './catalog-indices'
import { findNextEpisode } from './find-next-episode'

/** The viewer's last position with one provider. */
export interface KnownPosition {
  provider: PlayerProvider
  position: PlaybackPosition
  /** The server's revision; null until it has saved the position. */
  revision: string | null
  /** The release that was played. The server doesn't store it. */
  release?: PlayerTranslation | undefined
}

/**
 * Resumes at the viewer's latest position with any provider. Returns null when there is nothing to play. If the saved
 * episode no longer exists, no other one is substituted.
 */
export function findResumePosition(
  /** The latest first. */
  positions: readonly KnownPosition[],
  provider: PlayerProvider,
  releases: readonly PlayerTranslation[],
): PlayerPosition | null {
  const own = positions.find((position) => position.provider === provider)
  const position = findInProvider(positions[0], own, releases) ?? own?.position
  if (position) return resumeFrom(position, releases)
  return releases.length > 0
    ? startOfEpisode(selectionAt(catalogStartIndices, releases).source)
    : null
}

export function startOfEpisode(selection: PlayerSelection): PlayerPosition {
  const { source_id, season_number, episode_number } = selection
  return { source_id, season_number, episode_number, current_time_seconds: 0 }
}

const hasTitleNumbering = (release: PlayerTranslation) => release.episode_numbering === 'title'

/**
 * Maps the latest position to this provider's episodes, preferably in the dub last played here, else in the same dub.
 * Null when this provider has the latest position itself, or the episode numbers can't be compared.
 */
function findInProvider(
  latest: KnownPosition | undefined,
  own: KnownPosition | undefined,
  releases: readonly PlayerTranslation[],
): PlaybackPosition | null {
  const comparable = releases.filter(hasTitleNumbering)
  if (!latest?.release || latest === own) return null
  if (!hasTitleNumbering(latest.release) || comparable.length === 0) return null
  const { position, release } = latest
  const last = locateSelection(own?.position ?? null, comparable)
  const lastDub = comparable.filter((_, index) => index === last?.translation)
  const sameDub = comparable.filter(
    (other) =>
      other.type === release.type && releaseDisplayName(other) === releaseDisplayName(release),
  )
  const positions = [...lastDub, ...sameDub, ...comparable].flatMap(({ seasons }) =>
    seasons.flatMap(({ number, episodes }) =>
      episodes
        .filter((episode) => episode.number === position.episode_number)
        .map(({ source_id }) => ({ ...position, source_id, season_number: number })),
    ),
  )
  // Providers divide titles into seasons differently.
  const inSameSeason = positions.find(
    ({ season_number }) => season_number === position.season_number,
  )
  return inSameSeason ?? positions[0] ?? position
}

/** After a finished episode comes the next one. As long as there is none, the same episode starts over. */
function resumeFrom(
  position: PlaybackPosition,
  releases: readonly PlayerTranslation[],
): PlayerPosition {
  if (!position.is_finished) return position
  const at = locateSelection(position, releases)
  const seasons = at ? requireAt(releases, at.translation).seasons : []
  const [next] = (at && findNextEpisode(at.episode, at.season, seasons, true)) ?? []
  if (!next) return startOfEpisode(position)
  const { episode, seasonNumber } = next
  return startOfEpisode({
    source_id: episode.source_id,
    season_number: seasonNumber,
    episode_number: episode.number,
  })
}
