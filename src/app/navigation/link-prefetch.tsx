import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent } from 'react'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { onDemand } from '@/shared/ui/on-demand/on-demand'
import { matchRoute } from '../routes/route-table'
import type { Address } from './prefetch-page-data'

declare global {
  interface Navigator {
    /** Not every browser tells of the connection. */
    readonly connection?: {
      readonly saveData: boolean
      /** Megabits a second. */
      readonly downlink: number
    }
  }
}

/** How long a mouse rests on a link before its page begins to load, in milliseconds: on its way it passes many. */
const restTime = 60

const pageQueries = onDemand(() => import('./prefetch-page-data'))
const nothing = () => {}

/**
 * Loads the page behind a link as soon as somebody reaches for it, its script and its data at once: when a button or a
 * finger goes down on the link, or when the mouse or the keyboard's focus rests there.
 */
export function LinkPrefetch() {
  const client = useQueryClient()
  const viewer = useAuthSession()
  // Not the link itself: it would hold on to its page when that is left.
  const load = useEffectEvent(({ pathname, search, hash }: Address) => {
    // Without them the click loads both, and shows if it can't.
    matchRoute(pathname).route.page.load().catch(nothing)
    const reading = pageQueries
      .load()
      .then(({ prefetchPageData }) => prefetchPageData(client, viewer, { pathname, search, hash }))
    return () => void reading.then((giveUp) => giveUp(), nothing)
  })
  useEffect(() => watchLinks(load), [])
  return null
}

/** `load` returns what gives up the data. The script serves for every page of its kind. */
function watchLinks(load: (address: Address) => () => void): (() => void) | undefined {
  if (navigator.connection?.saveData) return undefined
  pageQueries.loadWhenIdle()
  // Most links lead to a title, and a finger gives no notice.
  matchRoute('/anime/1').route.page.loadWhenIdle()
  const watching = new AbortController()
  const { signal } = watching
  let resting: ReturnType<typeof setTimeout> | undefined
  let giveUp = nothing
  const reach = ({ target }: Event) => {
    clearTimeout(resting)
    const link = target instanceof Element && target.closest('a')
    giveUp = link && leadsAway(link) ? load(link) : nothing
  }
  const rest = (event: Event) => {
    clearTimeout(resting)
    resting = setTimeout(reach, restTime, event)
  }
  addEventListener('pointerdown', reach, { signal })
  // The finger scrolls the page.
  addEventListener('pointercancel', () => giveUp(), { signal })
  addEventListener('focusin', rest, { signal })
  addEventListener('mouseover', rest, { signal })
  return () => {
    clearTimeout(resting)
    watching.abort()
  }
}

/** "Показать ещё" doesn't: a list goes on where it is, and asks for its next page itself. */
function leadsAway({ origin, pathname, search, rel }: HTMLAnchorElement): boolean {
  const isHere = pathname === location.pathname && search === location.search
  return origin === location.origin && !isHere && rel !== 'next'
}
