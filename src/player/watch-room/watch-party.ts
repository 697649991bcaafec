import type {
  WatchPlaybackAction,
  WatchPlaybackStatePayload,
} from '@/shared/contracts/watch-rooms.contract'

/** The room's playback state, and when it was received: a playing room has advanced since. */
export interface WatchRemoteState extends WatchPlaybackStatePayload {
  /** By `Date.now()`, since `performance.now()` stops on many devices while they sleep. */
  receivedAt: number
}

/** What a watch room passes to its player. */
export interface WatchPartyConfig {
  /** The last known episode, also while reconnecting. */
  watched: Pick<WatchPlaybackStatePayload, 'provider' | 'selection'>
  /** The state to follow; null from a connection loss until the next state. */
  pendingRemoteState: WatchRemoteState | null
  /** Returns whether the action was sent. If not, the viewer has already been told. */
  onPlaybackCommand: (action: WatchPlaybackAction) => boolean
  /** The position that this viewer has last requested, in seconds; null once the room has responded. */
  getRequestedPosition: () => number | null
  currentUserId: string
}
