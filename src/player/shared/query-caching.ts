/**
 * For queries whose answer can't change while the player stands: asked once, also offline, and forgotten with the
 * player. Only what got no answer is asked again by itself, when the connection is back.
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

/**
 * For queries that the player asks anew for each title. What the cache keeps of them holds on to the player that asked,
 * and to its page: it isn't kept for hours as lists are.
 */
export const cacheBriefly = { gcTime: 5 * 60_000 } as const
