import { createContext, useContext, useMemo, useSyncExternalStore } from 'react'
import type { PageEnvironment } from '@/shared/contracts/page-bootstrap.contract'
import { browserEpisodeRange } from './episode-dates'

/** The server's days, on a page that it has drawn. */
export const PageEnvironmentContext = createContext<PageEnvironment | null>(null)

function browserEnvironment(): PageEnvironment {
  return {
    episodeRange: browserEpisodeRange(),
    timeZone: Intl.DateTimeFormat().resolvedOptions().timeZone,
  }
}

function subscribeToMidnight(onNewDay: () => void): () => void {
  let timer: ReturnType<typeof setTimeout>
  const wait = () => {
    const now = new Date()
    const midnight = new Date(now.getFullYear(), now.getMonth(), now.getDate() + 1)
    timer = setTimeout(() => {
      onNewDay()
      wait()
    }, midnight.getTime() - now.getTime())
  }
  wait()
  // A page that slept over midnight looks again when it is seen.
  document.addEventListener('visibilitychange', onNewDay)
  return () => {
    clearTimeout(timer)
    document.removeEventListener('visibilitychange', onNewDay)
  }
}

/**
 * The days whose new episodes a page shows: the viewer's, from today on. Only while the server's markup is taken over
 * they are the server's, so that it fits; a page that is opened later begins with the viewer's own.
 */
export function useEpisodeEnvironment(): PageEnvironment {
  const drawn = useContext(PageEnvironmentContext)
  const today = useSyncExternalStore(
    subscribeToMidnight,
    () => new Date().toDateString(),
    () => null,
  )
  return useMemo(() => (today !== null || !drawn ? browserEnvironment() : drawn), [today, drawn])
}
