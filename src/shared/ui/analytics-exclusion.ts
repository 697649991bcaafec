/** Class names by which the outside analytics recorder leaves an element's content, clicks, links and forms alone. */
export const analyticsExclusion =
  'ym-hide-content ym-disable-clickmap ym-disable-tracklink ym-disable-submit'

/** Keeps the keystrokes of a text field out of the recorder. */
export const analyticsKeysExclusion = 'ym-disable-keys'
