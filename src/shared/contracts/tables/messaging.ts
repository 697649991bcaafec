/** Lengths in code points. */
export const messagingLimits = {
  directMessageMaxLength: 2000,
  globalChatMaxLength: 2000,
  watchChatMaxLength: 2000,
  conversationMaxPageSize: 100,
} as const
