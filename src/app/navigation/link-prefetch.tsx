import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent } from 'react'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { onDemand } from '@/shared/ui/on-demand/on-demand'
import { matchRoute } from '../routes/route-table'
import type { PageUrl } from './prefetch-page-data'

declare global {
  interface Navigator {
    /** Chromium only. */
    readonly connection?: {
      readonly saveData: boolean
      /** Megabits a second. */
      readonly downlink: number
    }
  }
}

/** How long the pointer has to hover over a link, in milliseconds: it passes many on its way. */
const hoverDelayMs = 60

const pageData = onDemand(() => import('./prefetch-page-data'))
const noop = () => {}

/** Prefetches a link's page, both its chunk and its data, on hover, on keyboard focus and on pointer down. */
export function LinkPrefetch() {
  const client = useQueryClient()
  const viewer = useAuthSession()
  // The link is destructured because a reference to the element would keep its page in memory.
  const prefetch = useEffectEvent(({ pathname, search, hash }: PageUrl) => {
    // Failures are ignored: the click loads both again, and shows an error if that fails too.
    matchRoute(pathname).route.page.load().catch(noop)
    const prefetching = pageData
      .load()
      .then(({ prefetchPageData }) => prefetchPageData(client, viewer, { pathname, search, hash }))
    return () => void prefetching.then((cancel) => cancel(), noop)
  })
  useEffect(() => watchLinks(prefetch), [])
  return null
}

/** `prefetch` returns a function that cancels the data's requests. */
function watchLinks(prefetch: (url: PageUrl) => () => void): (() => void) | undefined {
  if (navigator.connection?.saveData) return undefined
  pageData.loadWhenIdle()
  // Most links are to anime pages, and a touch doesn't hover first.
  matchRoute('/anime/1').route.page.loadWhenIdle()
  const watching = new AbortController()
  const { signal } = watching
  let hoverTimer: ReturnType<typeof setTimeout> | undefined
  let cancel = noop
  const prefetchTarget = ({ target }: Event) => {
    clearTimeout(hoverTimer)
    const link = target instanceof Element && target.closest('a')
    cancel = link && isPrefetchable(link) ? prefetch(link) : noop
  }
  const prefetchAfterDelay = (event: Event) => {
    clearTimeout(hoverTimer)
    hoverTimer = setTimeout(prefetchTarget, hoverDelayMs, event)
  }
  addEventListener('pointerdown', prefetchTarget, { signal })
  // The touch has turned into scrolling.
  addEventListener('pointercancel', () => cancel(), { signal })
  addEventListener('focusin', prefetchAfterDelay, { signal })
  addEventListener('mouseover', prefetchAfterDelay, { signal })
  return () => {
    clearTimeout(hoverTimer)
    watching.abort()
  }
}

/** Excludes "Показать ещё" (`rel="next"`): the list fetches its next page itself. */
function isPrefetchable({ origin, pathname, search, rel }: HTMLAnchorElement): boolean {
  const isCurrentPage = pathname === location.pathname && search === location.search
  return origin === location.origin && !isCurrentPage && rel !== 'next'
}
