import { createContext, useContext, useEffect, useState } from 'react'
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

/** The days whose new episodes a page shows: at first the server's, so that its markup fits, then the viewer's. */
export function useEpisodeEnvironment(): PageEnvironment {
  const drawn = useContext(PageEnvironmentContext)
  const [environment, setEnvironment] = useState(() => drawn ?? browserEnvironment())
  useEffect(() => setEnvironment(browserEnvironment()), [])
  return environment
}
