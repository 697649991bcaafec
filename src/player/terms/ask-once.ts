/**
 * For queries whose answer can't change while the player stands: asked once, never on their own again,
 * also offline, and forgotten with the player.
 */
export const askOnce = {
  staleTime: Number.POSITIVE_INFINITY,
  gcTime: 0,
  structuralSharing: false,
  retry: false,
  refetchOnMount: false,
  refetchOnWindowFocus: false,
  refetchOnReconnect: false,
  networkMode: 'always',
} as const
