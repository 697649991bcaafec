/** Direct messages and the global chat have the same limits. */
const messageMaxLength = 2000

/** Lengths in code points. */
export const messagingLimits = {
  directMessageMaxLength: messageMaxLength,
  globalChatMaxLength: messageMaxLength,
  watchChatMaxLength: 2000,
  conversationMaxPageSize: 100,
} as const
