/*
 * Keeps users' places in videos, at most one per title and provider. The data starts from
 * generated positions for titles that seeded users are watching. `savePosition` changes the live
 * map that `playbackPositions` hands out. Update ids sit in a separate map under the revision they
 * produced, which tells a repeated save from a conflicting one.
 */
import { randomUUID } from 'node:crypto'
import type {
  PlaybackPositionResponse,
  PlaybackPositionSaveRequest,
} from '@/shared/contracts/playback-positions.contract'
import type { PlayerProvider } from '@/shared/contracts/player-catalog.contract'
import { ApiError } from '../api'
import { catalog } from '../catalog/catalog'
import type { SeededTitle } from '../seed/catalog/catalog'
import { seedLibraries } from '../seed/libraries'
import { stateSlice, type World } from '../state-and-clock'
import { playerCatalog } from '../video/player-catalog'

/** Positions by title id, the latest first. */
type Positions = Map<number, PlaybackPositionResponse[]>

const day = 86_400_000
/** The length of the sample video. */
const videoSeconds = 100

/** Positions in titles that the users are watching, about a day apart. */
function seedPositions(world: World): Map<string, Positions> {
  const titles = catalog(world).withHidden()
  const byId = new Map(titles.map((title) => [title.summary.id, title]))
  return new Map(
    seedLibraries(world.now(), titles).map(({ owner, entries }) => {
      // The index in this list becomes `order`, from 0 to 8, which varies the provider, episode,
      // time and age below.
      const watching = entries.filter(({ status }) => status === 'watching').slice(0, 9)
      const positions: Positions = new Map()
      for (const [order, { anilist_id }] of watching.entries()) {
        const title = byId.get(anilist_id)
        const position = title && startedPosition(world, title, order)
        if (position) positions.set(anilist_id, [position])
      }
      return [owner, positions]
    }),
  )
}

function startedPosition(
  world: World,
  title: SeededTitle,
  order: number,
): PlaybackPositionResponse | null {
  const provider = order % 4 === 3 ? 'kodik' : 'cdnvideohub'
  const { translations } = playerCatalog(world, title, provider)
  const season = translations[0]?.seasons.at(-1)
  // Steps back 0, 1 or 2 episodes from the end of the season: order 4 gives `at(-2)`. A season too
  // short for that falls back to its first episode.
  const episode = season?.episodes.at(-1 - (order % 3)) ?? season?.episodes[0]
  if (!season || !episode) return null
  // Order 1 is 1.3 days old and stands at 12 + 37 = 49 seconds; order 2 wraps to 12 + 4 = 16. The
  // time cannot exceed 81, so it stays within the video.
  return {
    provider,
    revision: randomUUID(),
    updated_at: new Date(world.now() - (order + 0.3) * day).toISOString(),
    position: {
      source_id: episode.source_id,
      season_number: season.number,
      episode_number: episode.number,
      current_time_seconds: 12 + ((order * 37) % 70),
      is_finished: false,
      // Some recordings have no known duration.
      duration_seconds: order === 4 ? null : videoSeconds,
    },
  }
}

const seeded = stateSlice(seedPositions)

export function playbackPositions(world: World, userId: string): Positions {
  const all = seeded(world)
  const own = all.get(userId) ?? new Map()
  // Without this, a save for a user who had no positions would go into a map that nobody keeps.
  all.set(userId, own)
  return own
}

/** Update ids by revision: repeating a save is idempotent. */
const updateIds = stateSlice(() => new Map<string, string>())

/** Optimistic locking: a save must be based on the latest revision. */
export function savePosition(
  world: World,
  animeId: number,
  provider: PlayerProvider,
  { user_id, revision, update_id, position }: PlaybackPositionSaveRequest,
): PlaybackPositionResponse {
  const positions = playbackPositions(world, user_id)
  const existing = positions.get(animeId) ?? []
  const previous = existing.find((saved) => saved.provider === provider)
  // Must precede the revision check: a retry still carries the older revision and would be refused
  // as a conflict.
  if (previous && updateIds(world).get(previous.revision) === update_id) return previous
  // The first save for a provider must send null as its revision.
  if ((previous?.revision ?? null) !== revision) {
    throw new ApiError(409, 'PLAYBACK_POSITION_CONFLICT')
  }
  const saved = {
    provider,
    revision: randomUUID(),
    position,
    updated_at: world.date().toISOString(),
  }
  updateIds(world).set(saved.revision, update_id)
  positions.set(animeId, [saved, ...existing.filter((other) => other !== previous)])
  return saved
}
