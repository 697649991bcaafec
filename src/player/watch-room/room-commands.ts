import type { PlayerPlaybackRate, PlayerProvider } from '@/shared/contracts/player-catalog.contract'
import type { WatchPartyConfig, WatchRemoteState } from './watch-party'

/** The room's current position in seconds. */
export function roomPosition(room: WatchRemoteState): number {
  const passed = room.is_playing ? (Date.now() - room.receivedAt) / 1000 : 0
  return room.current_time_seconds + passed * room.playback_rate
}

interface PlaybackChange {
  position: number
  playing?: boolean | undefined
  rate?: PlayerPlaybackRate | undefined
}

/** Sends a playback command for the room's episode. Omitted values stay as the room wants them. */
export function sendPlayback(party: WatchPartyConfig, change: PlaybackChange): boolean {
  const room = party.pendingRemoteState
  if (!room?.selection) return false
  return party.onPlaybackCommand({
    type: 'playback',
    selection: room.selection,
    current_time_seconds: change.position,
    is_playing: change.playing ?? room.playback_intent_playing,
    playback_rate: change.rate ?? room.playback_rate,
  })
}

interface SourceChange {
  provider: PlayerProvider
  /** Null to change only the provider: the episode is selected once all viewers have its catalogue. */
  sourceToken: string | null
  playing?: boolean | undefined
  /** The start position for all viewers, 0 by default. */
  position?: number | undefined
}

/** Starts an episode for the whole room. */
export function sendSource(party: WatchPartyConfig, change: SourceChange): boolean {
  const room = party.pendingRemoteState
  return party.onPlaybackCommand({
    type: 'select_source',
    provider: change.provider,
    source_token: change.sourceToken,
    current_time_seconds: change.position ?? 0,
    is_playing: change.playing ?? room?.playback_intent_playing ?? false,
    playback_rate: room?.playback_rate ?? 1,
  })
}
