import { QueryClient } from '@tanstack/react-query'
import { isTransientError } from '@/shared/api/errors/api-errors'
import { onReconnect } from '@/shared/api/http/on-reconnect'
import { syncWithOtherTabs } from '@/shared/api/tabs/sync-queries'
import { isRateLimited, retryBackoff } from './retry-backoff'

/** The browser has one client, server rendering a new one for each request. */
export function createQueryClient(): QueryClient {
  // Offline requests fail, and the page offers a retry. By default they would stay pending.
  const networkMode = 'always'
  return new QueryClient({
    defaultOptions: {
      queries: {
        retry: false,
        staleTime: 30_000,
        // Failed queries are retried with a backoff, and at once when the network or the viewer is back. Others aren't
        // refetched then.
        refetchInterval: retryBackoff,
        refetchOnReconnect: ({ state }) => state.status === 'error' && 'always',
        refetchOnWindowFocus: (query) =>
          isTransientError(query.state.error) && !isRateLimited(query),
        networkMode,
      },
      mutations: { retry: false, networkMode },
    },
  })
}

export const queryClient = createQueryClient()
syncWithOtherTabs(queryClient)
// Longer than a film, so that back navigation still finds each page's data and can restore its scroll position.
// An empty key matches every query.
queryClient.setQueryDefaults([], { gcTime: 3 * 3_600_000 })

// React Query refetches only once after reconnecting, and never on a page that was opened offline.
onReconnect(() => queryClient.getQueryCache().onOnline())

/** Removes all data. Queries on screen are reset instead of removed, because removed ones wouldn't load again. */
export function clearQueryCache(client: QueryClient): void {
  client.removeQueries({ predicate: (query) => query.getObserversCount() === 0 })
  void client.resetQueries()
}
