import { useEffect, useLayoutEffect } from 'react'
import { useLocation } from 'react-router'
import { useNewPage } from './use-new-page'

/** A glide under a finger lasts about as long. */
const glideMs = 2000

/** A new page begins at its top; a hash leads to its own place, which the browser finds. */
export function ScrollToTop() {
  const { hash } = useLocation()
  // Going back, Firefox measures the page before it has laid it out, unless it is asked.
  useLayoutEffect(() => void document.documentElement.scrollHeight)
  useEffect(holdPlaces, [])
  useNewPage(() => {
    if (hash === '') window.scrollTo({ top: 0, left: 0, behavior: 'instant' })
  })
  return null
}

/** Going back while a page still glides, Chromium lets the next one glide on, away from the viewer's place. */
function holdPlaces() {
  if (!('onscrollend' in window)) return
  const places = new Map<string, number>()
  const entry = () => history.state?.key ?? ''
  const listening = new AbortController()
  const { signal } = listening
  let isGliding = false
  let holding: AbortController | undefined
  const follow = () => {
    isGliding = true
    if (!holding) places.set(entry(), scrollY)
  }
  const hold = () => {
    const place = places.get(entry())
    holding?.abort()
    holding = undefined
    if (!isGliding || place === undefined) return
    const held = new AbortController()
    holding = held
    const end = () => {
      held.abort()
      if (holding === held) holding = undefined
    }
    const put = () => {
      if (Math.abs(scrollY - place) >= 1) scrollTo({ top: place, behavior: 'instant' })
    }
    addEventListener('scroll', put, { signal: held.signal })
    for (const act of ['pointerdown', 'wheel', 'keydown']) {
      addEventListener(act, end, { signal: held.signal, capture: true })
    }
    setTimeout(end, glideMs)
  }
  addEventListener('scroll', follow, { signal })
  addEventListener('scrollend', () => (isGliding = false), { signal })
  addEventListener('popstate', hold, { signal, capture: true })
  return () => listening.abort()
}
