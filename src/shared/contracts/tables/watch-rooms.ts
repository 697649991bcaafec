export const watchRoomLimits = {
  viewers: 6,
  /** The room's chat history keeps only this many messages. */
  chatMessages: 500,
} as const
