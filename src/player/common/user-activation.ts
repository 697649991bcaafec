/**
 * Whether the viewer has just interacted with the page. Automatic playback, such as of the next episode, has no user
 * activation. True in browsers without this API.
 */
export const hasUserActivation = (): boolean =>
  globalThis.navigator?.userActivation?.isActive !== false
