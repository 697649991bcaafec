import { QueryClient } from '@tanstack/react-query'
import { isTransientError } from '@/shared/api/errors/api-errors'
import { onReconnect } from '@/shared/api/http/on-reconnect'
import { syncWithOtherTabs } from '@/shared/api/tabs/sync-queries'
import { isRateLimited, retryBackoff } from './retry-backoff'

/** The browser has one for the life of the page; the server makes one for each page that it draws. */
export function createQueryClient(): QueryClient {
  // Offline a call fails like any other, and its page offers to repeat it; it doesn't wait for ever.
  const networkMode = 'always'
  return new QueryClient({
    defaultOptions: {
      queries: {
        retry: false,
        staleTime: 30_000,
        // What failed is read again after a pause, and at once when the network or the viewer is back. What is there
        // needs no second look.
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
// Everything is kept for as long as a film takes: afterwards the viewer finds each page as it was, and their place on it.
// The empty key is how every key begins.
queryClient.setQueryDefaults([], { gcTime: 3 * 3_600_000 })

// The library itself asks again only once, and not at all on a page that began without a network.
onReconnect(() => queryClient.getQueryCache().onOnline())

/**
 * Leaves nothing of what the cache holds. What is on screen loads again: taken out of the cache like the
 * rest, it would never hear of its reply.
 */
export function clearQueryCache(client: QueryClient): void {
  client.removeQueries({ predicate: (query) => query.getObserversCount() === 0 })
  void client.resetQueries()
}
