/**
 * Timings of the realtime socket and of presence, in milliseconds, and its close codes.
 */
export const realtimeSocketConfig = {
  normalCloseCode: 1000,
  pingIntervalMs: 30_000,
  reconnectBaseDelayMs: 1000,
  reconnectMaxDelayMs: 5000,
  /** No reconnecting after these close codes. */
  terminalCloseCodes: [1002, 1008, 4001, 4003],
} as const

/**
 * Statistics are stale after 10 seconds, before the 15-second refetch.
 */
export const presenceConfig = {
  heartbeatIntervalMs: 30_000,
  statsRefetchIntervalMs: 15_000,
  statsStaleTimeMs: 10_000,
} as const
