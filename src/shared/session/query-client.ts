import { onlineManager, QueryClient } from '@tanstack/react-query'
import { followOtherTabs } from '@/shared/api/other-tabs'
import { whenOnline } from '@/shared/api/when-back'

/** The browser has one for the life of the page; the server makes one for each page that it draws. */
export function createQueryClient(): QueryClient {
  // Offline a call fails like any other, and its page offers to repeat it; it doesn't wait for ever.
  const networkMode = 'always'
  return new QueryClient({
    defaultOptions: {
      queries: {
        retry: false,
        staleTime: 30_000,
        refetchOnWindowFocus: false,
        // What failed is read again once the network is back; what is there needs no second look.
        refetchOnReconnect: ({ state }) => state.status === 'error' && 'always',
        networkMode,
      },
      mutations: { retry: false, networkMode },
    },
  })
}

export const queryClient = createQueryClient()
followOtherTabs(queryClient)
// Everything is kept for as long as a film takes: afterwards the viewer finds each page as it was, and their place on it.
// The empty key is how every key begins.
queryClient.setQueryDefaults([], { gcTime: 3 * 3_600_000 })

// The library takes every page for connected at first, and then doesn't hear that the network comes back.
if (globalThis.navigator?.onLine === false) onlineManager.setOnline(false)

// The library itself asks again only once.
whenOnline(() => queryClient.getQueryCache().onOnline())

onlineManager.subscribe((isOnline) => {
  if (!isOnline) return
  // What is still being read may have gone out while there was no network.
  for (const query of queryClient.getQueryCache().findAll({ fetchStatus: 'fetching' })) {
    query.promise?.catch(() => query.onOnline())
  }
})

/**
 * Leaves nothing of what the cache holds. What is on screen loads again: taken out of the cache like the
 * rest, it would never hear of its reply.
 */
export function forgetCachedData(client: QueryClient): void {
  client.removeQueries({ predicate: (query) => query.getObserversCount() === 0 })
  void client.resetQueries()
}
