/**
 * Whether the viewer has just pressed something. What a player does by itself, such as going on to the next episode,
 * needs nobody to be there. A browser that can't tell is believed.
 */
export const hasUserActivation = (): boolean =>
  globalThis.navigator?.userActivation?.isActive !== false
