/*
 * Holds what a room is playing and works out the current position from the time of the last
 * change, without a timer. Commands pass version and source checks, then change the state through
 * `update`, which first fixes the position reached so far. `version` counts changes of any kind,
 * `timeline` only jumps in position. Buffering changes the version too, but does not make other
 * users' commands outdated.
 */
import { isSamePlayerSelection } from '@/player/common/player-selection'
import type {
  PlayerPlaybackRate,
  PlayerProvider,
  PlayerSelection,
} from '@/shared/contracts/player-catalog.contract'
import type {
  WatchCommand,
  WatchInitialPlaybackState,
  WatchPlaybackStatePayload,
} from '@/shared/contracts/watch-rooms.contract'
import type { World } from '../state-and-clock'
import { findEpisode } from '../video/player-sources'

/**
 * What remains is a source, position or buffering command, so the last branch of `handleCommand`
 * deals with position commands.
 */
export type PlaybackCommand = Exclude<WatchCommand, { type: 'chat_message' | 'ping' }>
type SourceCommand = Extract<PlaybackCommand, { type: 'select_source' }>
type PositionCommand = Extract<PlaybackCommand, { type: 'playback' }>
type BufferingCommand = Extract<PlaybackCommand, { type: 'buffering' }>

/** Accepted drift between players, in seconds. */
const tolerance = 1

/** The shared playback state of a room. The position follows the clock, and stops while somebody is buffering. */
export class RoomPlayback {
  private provider: PlayerProvider
  private selection: PlayerSelection | null
  private rate: PlayerPlaybackRate
  private isPlayingIntended: boolean
  private position: number
  /** The time at which `position` was current. */
  private updatedAt = Date.now()
  /**
   * Playback waits until this set is empty.
   */
  private readonly bufferingUsers = new Set<string>()
  private version = 0
  private timeline = 0
  /** The version in which the last command was applied. */
  private lastCommandVersion = 0
  private readonly world: World

  constructor(world: World, start: WatchInitialPlaybackState) {
    // Must be set first, because `selectionOf` looks up the episode through it.
    this.world = world
    this.provider = start.provider
    this.selection = this.selectionOf(start)
    this.rate = start.playback_rate
    this.isPlayingIntended = start.is_playing
    this.position = start.current_time_seconds
  }

  get state(): WatchPlaybackStatePayload {
    return {
      is_playing: this.isPlaying,
      playback_intent_playing: this.isPlayingIntended,
      current_time_seconds: this.now,
      provider: this.provider,
      selection: this.selection,
      version: this.version,
      timeline_revision: this.timeline,
      buffering_user_ids: [...this.bufferingUsers],
      playback_rate: this.rate,
    }
  }

  /**
   * Rejects commands that are based on an outdated state, unless the result is the same: if two users press pause at
   * once, both succeed.
   */
  handleCommand(userId: string, command: PlaybackCommand): 'applied' | 'conflict' {
    if (command.type === 'buffering') return this.setBuffering(userId, command)
    // Compares with the last command, not the current version. If that command led to version 3
    // and buffering raised it to 5, a command based on 3 passes and one based on 2 is outdated.
    if (command.expected_version < this.lastCommandVersion) {
      return this.isAlreadyApplied(command) ? 'applied' : 'conflict'
    }
    if (command.type === 'select_source') {
      // Looked up before `update`, so an error here leaves the state untouched.
      const selection = this.selectionOf(command)
      this.update(() => {
        this.provider = command.provider
        this.selection = selection
        // These users were waiting for the previous source.
        this.bufferingUsers.clear()
        this.moveTo(command.current_time_seconds)
      })
    } else {
      if (!isSamePlayerSelection(command.selection, this.selection)) return 'conflict'
      // A command that changes neither play state nor rate can only be a seek, so it moves the
      // position even within the tolerance.
      const isSeek =
        command.is_playing === this.isPlayingIntended && command.playback_rate === this.rate
      const isElsewhere = !this.isNear(command.current_time_seconds)
      this.update(() => {
        // A pause sent at 42.6 while the room is at 42 keeps 42, which spares the others a jump;
        // one sent at 45 moves the room.
        if (isSeek || isElsewhere) this.moveTo(command.current_time_seconds)
      })
    }
    // Must follow `update`, which needs the old values. After 4 seconds at rate 1 from position
    // 10, the room is at 14; setting rate 2 first would make it 18.
    this.isPlayingIntended = command.is_playing
    this.rate = command.playback_rate
    this.lastCommandVersion = this.version
    return 'applied'
  }

  /** The user has left: playback no longer waits for them. */
  clearBuffering(userId: string): void {
    // The check avoids a new version when nothing changes.
    if (this.bufferingUsers.has(userId)) this.update(() => this.bufferingUsers.delete(userId))
  }

  restartAfter(seconds: number): void {
    // The position is not capped at the length of the video, so it can be far past the end. The
    // intent to play is kept.
    if (this.now > seconds) this.update(() => this.moveTo(0))
  }

  private get isPlaying(): boolean {
    return this.isPlayingIntended && this.selection !== null && this.bufferingUsers.size === 0
  }

  private get now(): number {
    const elapsed = this.isPlaying ? (Date.now() - this.updatedAt) / 1000 : 0
    return this.position + elapsed * this.rate
  }

  private isNear(seconds: number): boolean {
    return Math.abs(seconds - this.now) <= tolerance
  }

  /** Updates the position before the state that it depends on changes. */
  private update(update: () => void): void {
    // `now` depends on `updatedAt`, so the position must be taken before the time is reset.
    this.position = this.now
    this.updatedAt = Date.now()
    this.version += 1
    update()
  }

  private moveTo(seconds: number): void {
    this.position = seconds
    this.timeline += 1
  }

  private setBuffering(userId: string, command: BufferingCommand): 'applied' | 'conflict' {
    // A late report about the previous source must not stop the new one.
    if (!isSamePlayerSelection(command.selection, this.selection)) return 'conflict'
    // Repeated reports succeed without a new version.
    if (command.is_buffering !== this.bufferingUsers.has(userId)) {
      this.update(() =>
        command.is_buffering ? this.bufferingUsers.add(userId) : this.bufferingUsers.delete(userId),
      )
    }
    return 'applied'
  }

  private isAlreadyApplied(command: SourceCommand | PositionCommand): boolean {
    const selection = command.type === 'playback' ? command.selection : this.selectionOf(command)
    return (
      isSamePlayerSelection(selection, this.selection) &&
      command.is_playing === this.isPlayingIntended &&
      command.playback_rate === this.rate &&
      this.isNear(command.current_time_seconds)
    )
  }

  private selectionOf(source: Pick<SourceCommand, 'source_token'>): PlayerSelection | null {
    if (source.source_token === null) return null
    const { season, episode } = findEpisode(this.world, source.source_token)
    const { source_id, number: episode_number } = episode
    return { source_id, season_number: season.number, episode_number }
  }
}
