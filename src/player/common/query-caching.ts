/**
 * For queries whose data can't change while the player is mounted: fetched once, also offline, and dropped with the
 * player. Only network failures are retried, when the connection is back.
 */
export const fetchOnce = {
  staleTime: Number.POSITIVE_INFINITY,
  gcTime: 0,
  structuralSharing: false,
  retry: false,
  refetchOnMount: false,
  refetchOnWindowFocus: false,
  refetchOnReconnect: true,
  networkMode: 'always',
} as const

/** For queries of a single title. Cached data would keep the player that fetched it, and its page, in memory. */
export const cacheBriefly = { gcTime: 5 * 60_000 } as const
