import type {
  WatchPlaybackAction,
  WatchPlaybackStatePayload,
} from '@/shared/contracts/watch-rooms.contract'

/** The room's state, and when it came: a playing room has moved on since. */
export interface WatchRemoteState extends WatchPlaybackStatePayload {
  /** By the device's clock, in milliseconds: the page's own stands on many devices while they sleep, and rooms go on. */
  receivedAt: number
}

/** What a watch room gives its player. */
export interface WatchPartyConfig {
  /** What the room was last known to watch, also while the connection is made anew. */
  watched: Pick<WatchPlaybackStatePayload, 'provider' | 'selection'>
  /** What the player is to follow; null until the room has been heard since it was last connected. */
  pendingRemoteState: WatchRemoteState | null
  /** Whether the room took the action. When it didn't, the viewer has been told. */
  onPlaybackCommand: (action: WatchPlaybackAction) => boolean
  /** Where this viewer has last asked the room to be, in seconds; null once it has answered. */
  getRequestedPosition: () => number | null
  currentUserId: string
}
