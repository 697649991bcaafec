import { useLayoutEffect } from 'react'
import { useLocation, useNavigationType } from 'react-router'
import { keepPlace, placeOf } from '@/shared/ui/visit-places'
import { holdPlace, watchPushes } from './hold-place'
import { holdWhenTurned } from './hold-when-turned'
import { useNewPage } from './use-new-page'

const [load] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
/** The document begins with a page that nobody has left yet: its place, say what a hash names, is the browser's matter. */
let isFirstVisit = load?.type === 'navigate'

/**
 * A new page begins at its top, and the way back leads to where the viewer was, also when the page is loaded anew. A
 * plain anchor is the browser's own matter too: its entry of the history has no key.
 */
export function ScrollToTop() {
  const { hash, key } = useLocation()
  const navigation = useNavigationType()
  useLayoutEffect(watchPushes, [])
  useLayoutEffect(holdWhenTurned, [])
  useLayoutEffect(() => {
    if (key === 'default') return
    if (navigation !== 'POP') isFirstVisit = false
    const held = navigation === 'POP' && !isFirstVisit ? holdPlace(placeOf(key) ?? 0) : undefined
    const follow = () => {
      if (!held || held.signal.aborted) keepPlace(key, scrollY)
    }
    // A choice on the page gives its entry a new key.
    if (navigation === 'REPLACE') follow()
    addEventListener('scroll', follow)
    held?.signal.addEventListener('abort', follow)
    return () => {
      held?.signal.removeEventListener('abort', follow)
      held?.abort()
      removeEventListener('scroll', follow)
    }
  }, [key, navigation])
  useNewPage(() => {
    if (hash === '') window.scrollTo({ top: 0, left: 0, behavior: 'instant' })
  })
  return null
}
