import type { AudioTrackPresentation } from '@/shared/contracts/audio-inventory.contract'
import type { PlayerSelection } from '@/shared/contracts/player-catalog.contract'
import type { PlayerFailure } from './player-failure'

/** One dub of a video. Within one resolved episode equal ids mean the same dub, in every quality. */
export interface PlayerAudioTrack {
  id: number
  name: string
  language: string | null
  isDefault: boolean
  /** The dub's name as the viewer reads it, where it has been checked by hand. */
  presentation?: AudioTrackPresentation
}

/** One level of an HLS playlist, with the dubs that it carries. */
interface HlsLevel {
  level: number
  height: number
  audioTracks: PlayerAudioTrack[]
}

/** One playable form of an episode: a quality, and the address that has it. */
export interface PlayerMediaSource {
  /** "original", or the picture's height in digits. */
  quality: string
  src: string
  format: 'mp4' | 'hls'
  /** Null for a file, and for a playlist whose level the HLS library chooses. */
  hls: HlsLevel | null
  /** The one dub of an address that carries no other. */
  playlistAudio?: PlayerAudioTrack
}

/** A video element's hold on the source that it plays. */
export interface MediaBinding {
  sourceId: string | undefined
  source: PlayerMediaSource
  url: string
  getAudioTrack(): PlayerAudioTrack | null
  /** The place that waits to be sought, else where the element is. */
  getPosition(): number
  restorePosition(seconds: number): void
  acceptPosition(): void
}

/** What a television says about the video that it plays. */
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
  /** The television can't play the video, or plays another one that a second device has sent. */
  error?: 'media' | 'taken'
}

/** What a video is asked to do, here or on a television. What is left out stays as it is. */
export interface MediaCommand {
  position?: number
  playing?: boolean
  playbackRate?: number
}

/** A television is told everything at once, and whether it has to move to the position. */
export interface RemoteCommand extends Required<MediaCommand> {
  seek: boolean
}

/** A television that plays a video element's binding in its place. */
export interface RemotePlayback {
  /** Null while there is nothing to play. */
  binding: MediaBinding | null
  snapshot: CastSnapshot | null
  /** By the monotonic clock, in milliseconds. */
  receivedAt: number
  /** What the viewer has last asked for. */
  playing: boolean
  playbackRate: number
  /** Where it will be once it has done the last seek; null when it has done them all. */
  getPendingPosition(): number | null
  apply(command: RemoteCommand): Promise<void>
  volume(volume: number, muted: boolean): void
  audio(track: PlayerAudioTrack): void
}

/** A fatal failure, and what it happened to. */
export interface MediaFailure {
  sourceId: string | undefined
  source: PlayerMediaSource
  failure: PlayerFailure
}

/** Where in an episode a viewer is. */
export interface PlayerPosition extends PlayerSelection {
  current_time_seconds: number
}
