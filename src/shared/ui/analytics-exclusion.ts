/** Class names that the session replay of the analytics script reads. This one masks an element's content. */
export const analyticsContentExclusion = 'ym-hide-content'

/** Also ignores clicks, links and forms in the element. */
export const analyticsExclusion = `${analyticsContentExclusion} ym-disable-clickmap ym-disable-tracklink ym-disable-submit`

/** Masks the keystrokes of a text field. */
export const analyticsKeysExclusion = 'ym-disable-keys'
