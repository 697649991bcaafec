/*
 * Tells the site's other tabs which family of queries has changed, and refetches the families they
 * announce. While the tab is hidden, announcements gather in a set, so several for one family lead
 * to one refetch. Without a channel both functions do nothing.
 */
import type { QueryClient } from '@tanstack/react-query'
import { invalidateQueries } from '../queries/invalidate-queries'
import { openBroadcastChannel } from './broadcast-channel'

type Family = 'animelist' | 'customlists' | 'social'

const channel = openBroadcastChannel('changes')

export function notifyOtherTabs(family: Family): void {
  // The sending channel object doesn't receive its own message.
  channel?.postMessage(family)
}

/** Refetches what another tab has changed, once this tab is visible. */
export function syncWithOtherTabs(client: QueryClient): void {
  if (!channel) return
  const changed = new Set<Family>()
  const refetch = () => {
    if (document.visibilityState !== 'visible') return
    for (const family of changed) void invalidateQueries(client, { queryKey: [family] })
    changed.clear()
  }
  channel.onmessage = ({ data }: MessageEvent<Family>) => {
    changed.add(data)
    refetch()
  }
  document.addEventListener('visibilitychange', refetch)
}
