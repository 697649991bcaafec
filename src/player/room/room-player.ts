import type { PlayerPlaybackRate, PlayerProvider } from '@/shared/contracts/player-catalog.contract'
import type { PlayerCatalogModel } from '../episodes/use-player-catalog'
import { isMediaBindingCurrent } from '../media/media-bindings'
import { type MediaSnapshot, readMediaSnapshot } from '../media/media-snapshot'
import type { usePlayerMedia } from '../media/use-player-media'
import type { WatchPartyConfig } from './watch-party-config'

/** What a room steers of a player. */
export interface RoomPlayer {
  /** Absent where there is no room: then nothing of this does anything. */
  party: WatchPartyConfig | undefined
  provider: PlayerProvider
  video: HTMLVideoElement | null
  catalog: PlayerCatalogModel
  media: ReturnType<typeof usePlayerMedia>
  setPlaybackRate: (rate: PlayerPlaybackRate) => void
}

/** Whether the player is at the room's episode, loaded or not. */
export function hasRoomEpisode({ party, provider, catalog }: RoomPlayer): boolean {
  const room = party?.pendingRemoteState
  return (
    room?.provider === provider &&
    catalog.roomSourceStatus === null &&
    room.selection !== null &&
    room.selection.source_id === catalog.currentEpisode?.source_id
  )
}

/** What the room's episode does here; null as long as it can't be moved. */
export function readRoomMedia(player: RoomPlayer): MediaSnapshot | null {
  const { video, media, catalog } = player
  const { currentSource, currentEpisode, loadingSources } = catalog
  const hasFailed = media.videoError || catalog.sourcesError
  if (!video || !currentSource || hasFailed || loadingSources || !hasRoomEpisode(player))
    return null
  if (!isMediaBindingCurrent(video, currentEpisode?.source_id, currentSource.src)) return null
  const snapshot = readMediaSnapshot(video)
  const { ready, duration } = snapshot
  return ready && Number.isFinite(duration) && duration > 0 ? snapshot : null
}
