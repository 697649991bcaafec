import { createContext, useContext, useMemo, useSyncExternalStore } from 'react'
import type { EpisodeRange, PageEnvironment } from '@/shared/contracts/page-bootstrap.contract'
import { browserEpisodeRange, isViewersRange } from './episode-dates'

/** The server's days, on a page that it has drawn. */
export const PageEnvironmentContext = createContext<PageEnvironment | null>(null)

interface EpisodeEnvironment {
  episodeRange: EpisodeRange
  /** Undefined stands for the clock of the viewer's device. */
  timeZone: string | undefined
}

const currentDay = () => new Date().toDateString()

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
 * they are the server's where these differ, so that it fits; a page that is opened later begins with the viewer's own.
 */
export function useEpisodeEnvironment(): EpisodeEnvironment {
  const drawn = useContext(PageEnvironmentContext)
  const today = useSyncExternalStore(subscribeToMidnight, currentDay, () =>
    drawn && !isViewersRange(drawn.episodeRange) ? null : currentDay(),
  )
  return useMemo(
    () =>
      drawn && today === null
        ? drawn
        : { episodeRange: browserEpisodeRange(), timeZone: undefined },
    [today, drawn],
  )
}
