import { createContext, useContext, useMemo, useSyncExternalStore } from 'react'
import type { EpisodeRange, PageEnvironment } from '@/shared/contracts/page-bootstrap.contract'
import { browserEpisodeRange, isViewersRange } from './episode-dates'

/** The server's date and time zone, on server-rendered pages. */
export const PageEnvironmentContext = createContext<PageEnvironment | null>(null)

interface EpisodeEnvironment {
  episodeRange: EpisodeRange
  /** Undefined means the device's own time zone. */
  timeZone: string | undefined
}

const currentDay = () => new Date().toDateString()

function subscribeToMidnight(onNewDay: () => void): () => void {
  let timer: ReturnType<typeof setTimeout>
  const schedule = () => {
    const now = new Date()
    const midnight = new Date(now.getFullYear(), now.getMonth(), now.getDate() + 1)
    timer = setTimeout(() => {
      onNewDay()
      schedule()
    }, midnight.getTime() - now.getTime())
  }
  schedule()
  // Timers don't fire while the device sleeps.
  document.addEventListener('visibilitychange', onNewDay)
  return () => {
    clearTimeout(timer)
    document.removeEventListener('visibilitychange', onNewDay)
  }
}

/**
 * The days of the schedule, from today on in the viewer's time zone. During hydration they are the server's, so that the
 * markup matches.
 */
export function useEpisodeEnvironment(): EpisodeEnvironment {
  const server = useContext(PageEnvironmentContext)
  const today = useSyncExternalStore(subscribeToMidnight, currentDay, () =>
    server && !isViewersRange(server.episodeRange) ? null : currentDay(),
  )
  return useMemo(
    () =>
      server && today === null
        ? server
        : { episodeRange: browserEpisodeRange(), timeZone: undefined },
    [today, server],
  )
}
