/** How often the clock is looked at, in milliseconds. */
const looksEvery = 1000
/** Who looks again only after so long has slept, in milliseconds. */
const sleepsFrom = 3000

/**
 * Calls back when the device has slept. That can't be told by `performance.now()`, which stands meanwhile on many
 * devices. A clock that somebody sets looks the same: what has to be known then is asked for, never reckoned.
 */
export function watchForSleep(onAwake: () => void): () => void {
  let lastLook = Date.now()
  const timer = setInterval(() => {
    const now = Date.now()
    const hasSlept = now - lastLook > sleepsFrom
    lastLook = now
    if (hasSlept) onAwake()
  }, looksEvery)
  return () => clearInterval(timer)
}
