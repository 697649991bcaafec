import { useEffect, useLayoutEffect } from 'react'
import { useLocation, useNavigationType } from 'react-router'
import { keepPlace, placeBefore } from './kept-place'
import { useNewPage } from './use-new-page'

/** Where the viewer was on each page of the history, by the key of its entry. */
const places = new Map<string, number>()
/** A page that hasn't moved for so many frames rests. */
const restingFrames = 10
/** So long, in milliseconds, a page that is still too short for the place is waited for. */
const longestWait = 5000

/**
 * A new page begins at its top, and the way back leads to where the viewer was. What a hash names is found by the
 * browser when the document begins with it, or a plain anchor leads there: such an entry has no key of its own.
 */
export function ScrollToTop() {
  const { hash, key } = useLocation()
  const navigation = useNavigationType()
  useEffect(() => {
    document.addEventListener('visibilitychange', keepPlace)
    return () => document.removeEventListener('visibilitychange', keepPlace)
  }, [])
  useLayoutEffect(() => {
    if (hash !== '' && key === 'default') return
    const place = navigation === 'POP' ? (places.get(key) ?? placeBefore()) : undefined
    const letGo = place === undefined ? undefined : holdAt(place)
    const follow = () => places.set(key, scrollY)
    // A choice on the page gives its entry a new key.
    if (navigation === 'REPLACE') follow()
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
  const end = performance.now() + longestWait
  let stillFrames = 0
  const hold = () => {
    if (signal.aborted) return
    const before = scrollY
    scrollTo({ top: place, behavior: 'instant' })
    const isTooShort = scrollY < place - 1 && performance.now() < end
    stillFrames = scrollY === before && !isTooShort ? stillFrames + 1 : 0
    if (stillFrames < restingFrames) requestAnimationFrame(hold)
    else held.abort()
  }
  for (const act of ['pointerdown', 'touchmove', 'wheel', 'keydown']) {
    addEventListener(act, () => held.abort(), { signal, capture: true })
  }
  hold()
  return () => held.abort()
}
