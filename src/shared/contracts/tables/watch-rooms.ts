export const watchRoomLimits = {
  viewers: 6,
  /** Older messages of a room's chat are forgotten. */
  chatMessages: 500,
} as const
