import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { onDemand } from '@/shared/ui/on-demand/on-demand'
import { matchRoute } from './route-table'

declare global {
  interface Navigator {
    /** Not every browser tells of the line. */
    readonly connection?: { readonly saveData: boolean }
  }
}

/** How long a mouse rests on a link before its page begins to load, in milliseconds: on its way it passes many. */
const restTime = 60

const pageQueries = onDemand(() => import('./page-queries'))

/**
 * Loads the page behind a link as soon as somebody reaches for it, its script and its data at once: when a button or a
 * finger goes down on the link, or when the mouse or the keyboard's focus rests there.
 */
export function PagesAhead() {
  const client = useQueryClient()
  useEffect(() => watchLinks(client), [client])
  return null
}

function watchLinks(client: QueryClient): (() => void) | undefined {
  if (navigator.connection?.saveData) return undefined
  pageQueries.loadWhenIdle()
  const watching = new AbortController()
  const { signal } = watching
  let resting: ReturnType<typeof setTimeout> | undefined
  let giveUp = () => {}
  const load = ({ target }: Event) => {
    clearTimeout(resting)
    giveUp = loadPage(client, target)
  }
  const rest = (event: Event) => {
    clearTimeout(resting)
    resting = setTimeout(load, restTime, event)
  }
  addEventListener('pointerdown', load, { signal })
  // The finger scrolls the page.
  addEventListener('pointercancel', () => giveUp(), { signal })
  addEventListener('focusin', rest, { signal })
  addEventListener('pointerover', (event) => event.pointerType === 'mouse' && rest(event), {
    signal,
  })
  return () => {
    clearTimeout(resting)
    watching.abort()
  }
}

/** Returns what gives up the data. The script serves for every page of its kind. */
function loadPage(client: QueryClient, target: EventTarget | null): () => void {
  const link = target instanceof Element && target.closest('a')
  if (!link || link.origin !== location.origin || isHere(link)) return () => {}
  // Without them the click loads both, and shows if it can't.
  const ignore = () => {}
  matchRoute(link.pathname).route.page.load().catch(ignore)
  const reading = pageQueries.load().then(
    ({ readAhead }) => readAhead(client, link),
    () => ignore,
  )
  return () => void reading.then((giveUp) => giveUp())
}

function isHere({ pathname, search }: HTMLAnchorElement): boolean {
  return pathname === location.pathname && search === location.search
}
