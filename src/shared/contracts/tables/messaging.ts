/** The server takes direct messages and those of the global chat by one contract. */
const messageMaxLength = 2000

/** Lengths in code points. */
export const messagingLimits = {
  directMessageMaxLength: messageMaxLength,
  globalChatMaxLength: messageMaxLength,
  watchChatMaxLength: 2000,
  conversationMaxPageSize: 100,
} as const
