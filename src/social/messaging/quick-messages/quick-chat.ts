/**
 * Identifies the chat open in the panel; only a direct one carries a username.
 */
export type QuickChatSelection = { type: 'global' } | { type: 'direct'; username: string }
