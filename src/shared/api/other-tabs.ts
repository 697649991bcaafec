/*
 * Passes the names of changed query families between tabs. A hidden tab collects them in a set, so
 * a family that changes many times is refreshed once when the tab becomes visible.
 */
import type { QueryClient } from '@tanstack/react-query'
import { refreshQueries } from './refresh'
import { openTabChannel } from './tab-channel'

type Family = 'animelist' | 'customlists' | 'social'

const channel = openTabChannel('changes')

export function tellOtherTabs(family: Family): void {
  channel?.postMessage(family)
}

/** Reads again what another tab has changed, once somebody looks at this one. */
export function followOtherTabs(client: QueryClient): void {
  if (!channel) return
  const changed = new Set<Family>()
  const read = () => {
    if (document.visibilityState !== 'visible') return
    for (const family of changed) void refreshQueries(client, { queryKey: [family] })
    changed.clear()
  }
  // The channel has a single handler: another call of `followOtherTabs` would replace it.
  channel.onmessage = ({ data }: MessageEvent<Family>) => {
    changed.add(data)
    read()
  }
  document.addEventListener('visibilitychange', read)
}
