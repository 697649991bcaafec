/** After so many frames browsers have looked for the place themselves. */
const firstFrames = 2
/** A page that hasn't moved for so many frames rests. */
const restingFrames = 10
/** So long, in milliseconds, a page can glide on after the finger. On a busy device it stands still in between. */
const longestGlideMs = 3000
/** So long a page that is too short for the place, and doesn't grow, is waited for. */
const longestWaitMs = 5000
/** So soon after the page has grown the browser has followed what the viewer sees. */
const soonMs = 100

let pushedAt = Number.NEGATIVE_INFINITY

/** Notes down when a finger has last pushed a page: it may glide on while the viewer goes back. Returns what ends it. */
export function watchPushes(): () => void {
  const noteDown = () => {
    pushedAt = performance.now()
  }
  addEventListener('touchmove', noteDown, { passive: true })
  return () => removeEventListener('touchmove', noteDown)
}

/** Ends by itself once the viewer moves the page, or is about to. */
export function whileUntouched(): AbortController {
  const held = new AbortController()
  const { signal } = held
  for (const act of ['pointerdown', 'touchmove', 'wheel', 'keydown']) {
    addEventListener(act, () => held.abort(), { signal, capture: true })
  }
  return held
}

/**
 * Browsers look for the viewer's place themselves, but Firefox before the page has got its length, and Chromium then
 * lets it glide on as the page before did under the finger. So it is held until it rests or the viewer moves it, which
 * ends what is returned.
 */
export function holdPlace(place: number): AbortController {
  const held = whileUntouched()
  const { signal } = held
  const glidesUntil = pushedAt + longestGlideMs
  let top = place
  let length = 0
  let changedAt = 0
  let stillFrames = 0

  function hold(): void {
    if (signal.aborted) return
    const now = performance.now()
    const { scrollHeight } = document.documentElement
    if (scrollHeight !== length) changedAt = now
    length = scrollHeight
    if (Math.abs(scrollY - top) < 1) stillFrames += 1
    else {
      const hasRested = stillFrames >= firstFrames && now > glidesUntil
      // New items above move the place down, and the browser follows: the viewer goes on seeing the same.
      if (hasRested && scrollY > top && now < changedAt + soonMs) top = scrollY
      else scrollTo({ top, behavior: 'instant' })
      stillFrames = 0
    }
    const isTooShort = scrollY < top - 1
    const isDone = isTooShort
      ? now > changedAt + longestWaitMs
      : stillFrames >= restingFrames && now > glidesUntil
    if (isDone) held.abort()
    else requestAnimationFrame(hold)
  }
  hold()
  return held
}
