/** Class names by which the outside analytics recorder leaves an element's content alone. */
export const analyticsContentExclusion = 'ym-hide-content'

/** Leaves alone its clicks, links and forms as well. */
export const analyticsExclusion = `${analyticsContentExclusion} ym-disable-clickmap ym-disable-tracklink ym-disable-submit`

/** Keeps the keystrokes of a text field out of the recorder. */
export const analyticsKeysExclusion = 'ym-disable-keys'
