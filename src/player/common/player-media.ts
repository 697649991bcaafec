import type { AudioTrackPresentation } from '@/shared/contracts/audio-inventory.contract'
import type { PlayerSelection } from '@/shared/contracts/player-catalog.contract'
import type { PlayerFailure } from './player-failure'

/** An audio track. Within an episode, tracks of the same dub have the same id in every quality. */
export interface PlayerAudioTrack {
  id: number
  name: string
  language: string | null
  isDefault: boolean
  /** The dub's displayed name, if it has been reviewed manually. */
  presentation?: AudioTrackPresentation
}

/** One level of an HLS manifest, with its audio tracks. */
interface HlsLevel {
  level: number
  height: number
  audioTracks: PlayerAudioTrack[]
}

/** One quality of an episode, with its URL. */
export interface PlayerMediaSource {
  /** "original", or the video's height in digits. */
  quality: string
  src: string
  format: 'mp4' | 'hls'
  /** Null for files, and for streams whose level hls.js selects. */
  hls: HlsLevel | null
  /** The dub of a URL that contains only one. */
  playlistAudio?: PlayerAudioTrack
}

/** Connects a video element with the source that it plays. */
export interface MediaBinding {
  sourceId: string | undefined
  source: PlayerMediaSource
  url: string
  getAudioTrack(): PlayerAudioTrack | null
  /** The pending seek position, else the element's current one. */
  getPosition(): number
  restorePosition(seconds: number): void
  acceptPosition(): void
}

/** The cast device's playback state. */
export interface CastSnapshot {
  operationId: string
  resourceId: string | null
  connected: boolean
  ready: boolean
  position: number
  duration: number
  paused: boolean
  ended: boolean
  buffering: boolean
  playbackRate: number
  volume: number
  muted: boolean
  played: boolean
  commandRevision: number
  /** The device can't play the video, or another sender has taken it over. */
  error?: 'media' | 'taken'
}

/** A playback command, for local playback and casting. Omitted values stay unchanged. */
export interface MediaCommand {
  position?: number
  playing?: boolean
  playbackRate?: number
}

/** Cast devices always receive the full state, and whether to seek to its position. */
export interface RemoteCommand extends Required<MediaCommand> {
  seek: boolean
}

/** A cast device that plays in place of a video element. */
export interface RemotePlayback {
  /** Null while there is nothing to play. */
  binding: MediaBinding | null
  snapshot: CastSnapshot | null
  /** When the snapshot was received, by `performance.now()`. */
  receivedAt: number
  /** Whether the viewer's last command was to play. */
  playing: boolean
  playbackRate: number
  /** The expected position while a seek is pending; null otherwise. */
  getPendingPosition(): number | null
  apply(command: RemoteCommand): Promise<void>
  volume(volume: number, muted: boolean): void
  audio(track: PlayerAudioTrack): void
}

/** A fatal playback error, with its source. */
export interface MediaFailure {
  sourceId: string | undefined
  source: PlayerMediaSource
  failure: PlayerFailure
}

/** The viewer's position in an episode. */
export interface PlayerPosition extends PlayerSelection {
  current_time_seconds: number
}
