import type { PlayerPlaybackRate, PlayerProvider } from '@/shared/contracts/player-catalog.contract'
import type { WatchPartyConfig, WatchRemoteState } from './watch-party'

/** Where the room is by now, in seconds. */
export function roomPosition(room: WatchRemoteState): number {
  const passed = room.is_playing ? (Date.now() - room.receivedAt) / 1000 : 0
  return room.current_time_seconds + passed * room.playback_rate
}

interface PlaybackChange {
  position: number
  playing?: boolean | undefined
  rate?: PlayerPlaybackRate | undefined
}

/** Moves the episode that the room watches. What isn't named stays as the room wants it. */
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
  /** Null for the provider alone: the episode is chosen once all viewers have its catalogue. */
  sourceToken: string | null
  playing?: boolean | undefined
  /** Where the episode begins for all viewers; at its start when it is left out. */
  position?: number | undefined
}

/** Begins an episode for the whole room. */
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
