import type { PlayerPlaybackRate, PlayerProvider } from '@/shared/contracts/player-catalog.contract'
import type { PlayerCatalogModel } from '../episodes/use-player-catalog'
import { isMediaBindingCurrent } from '../media/media-bindings'
import { type MediaSnapshot, readMediaSnapshot } from '../media/media-snapshot'
import type { usePlayerMedia } from '../media/use-player-media'
import type { WatchPartyConfig } from './watch-party'

/** The parts of a player that a watch room controls. */
export interface RoomPlayer {
  /** Undefined outside a watch room: then the room's hooks do nothing. */
  party: WatchPartyConfig | undefined
  provider: PlayerProvider
  video: HTMLVideoElement | null
  catalog: PlayerCatalogModel
  media: ReturnType<typeof usePlayerMedia>
  setPlaybackRate: (rate: PlayerPlaybackRate) => void
}

/**
 * The displayed playback state. While the room waits for a buffering viewer, the video is paused but shown as
 * playing, so that the button pauses the whole room.
 */
export function shownPlayback({ party, media }: Pick<RoomPlayer, 'party' | 'media'>) {
  const { isPlaying, isBuffering } = media
  const waitsFor = party ? roomWaitsFor(party) : null
  const isOver = media.isEnded || media.videoError || media.resumeProblem !== null
  if (!waitsFor || isOver) return { isPlaying, isBuffering }
  // A viewer who is catching up plays on meanwhile.
  return { isPlaying: true, isBuffering: isBuffering || (waitsFor === 'viewer' && !isPlaying) }
}

/** Whom a paused room waits for: this viewer, or others. Null when it plays, or was paused on purpose. */
export function roomWaitsFor(party: WatchPartyConfig): 'viewer' | 'others' | null {
  const room = party.pendingRemoteState
  if (!room?.playback_intent_playing || room.is_playing) return null
  const { buffering_user_ids: waiting } = room
  if (waiting.includes(party.currentUserId)) return 'viewer'
  return waiting.length > 0 ? 'others' : null
}

/** Whether the player has selected the room's episode, loaded or not. */
export function hasRoomEpisode({ party, provider, catalog }: RoomPlayer): boolean {
  const room = party?.pendingRemoteState
  return (
    room?.provider === provider &&
    catalog.roomSourceStatus === null &&
    room.selection !== null &&
    room.selection.source_id === catalog.currentEpisode?.source_id
  )
}

/** The playback state of the room's episode; null while it can't be controlled. */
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
