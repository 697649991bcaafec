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

const unchanging = () => () => {}

/**
 * The days whose new episodes a page shows: the viewer's. Only while the server's markup is taken over they are
 * the server's, so that it fits; a page that is opened later begins with the viewer's own.
 */
export function useEpisodeEnvironment(): PageEnvironment {
  const drawn = useContext(PageEnvironmentContext)
  const isTakenOver = useSyncExternalStore(
    unchanging,
    () => true,
    () => false,
  )
  return useMemo(() => (isTakenOver || !drawn ? browserEnvironment() : drawn), [isTakenOver, drawn])
}
