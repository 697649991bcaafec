import { useLayoutEffect } from 'react'
import { useLocation, useNavigationType } from 'react-router'
import { useNewPage } from './use-new-page'

/** Where the viewer was on each page of the history, by the key of its entry. */
const places = new Map<string, number>()
/** A page that hasn't moved for so many frames rests. */
const restingFrames = 10

/**
 * A new page begins at its top, and the way back leads to where the viewer was. A hash leads to its own place, which
 * the browser finds.
 */
export function ScrollToTop() {
  const { hash, key } = useLocation()
  const navigation = useNavigationType()
  useLayoutEffect(() => {
    if (hash !== '') return
    const place = navigation === 'POP' ? places.get(key) : undefined
    const letGo = place === undefined ? undefined : holdAt(place)
    const follow = () => places.set(key, scrollY)
    addEventListener('scroll', follow)
    return () => {
      letGo?.()
      removeEventListener('scroll', follow)
    }
  }, [hash, key, navigation])
  useNewPage(() => {
    if (hash === '') window.scrollTo({ top: 0, left: 0, behavior: 'instant' })
  })
  return null
}

/**
 * Browsers look for the viewer's place themselves, but Firefox before the page has got its length, and Chromium then
 * lets it glide on as the page before did under the finger. So it is held until it rests or the viewer moves it.
 * Returns what lets it go.
 */
function holdAt(place: number): () => void {
  const held = new AbortController()
  const { signal } = held
  let stillFrames = 0
  const hold = () => {
    if (signal.aborted) return
    const before = scrollY
    scrollTo({ top: place, behavior: 'instant' })
    stillFrames = scrollY === before ? stillFrames + 1 : 0
    if (stillFrames < restingFrames) requestAnimationFrame(hold)
    else held.abort()
  }
  for (const act of ['pointerdown', 'wheel', 'keydown']) {
    addEventListener(act, () => held.abort(), { signal, capture: true })
  }
  hold()
  return () => held.abort()
}
