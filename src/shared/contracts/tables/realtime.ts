export const realtimeSocketConfig = {
  normalCloseCode: 1000,
  pingIntervalMs: 30_000,
  /** The server answers every ping. After this many without a sign of life the connection is given up. */
  unansweredPings: 2,
  /** How long the answer may take when there is reason to ask: the network is back, or the viewer is. */
  answerDeadlineMs: 5000,
  reconnectBaseDelayMs: 1000,
  reconnectMaxDelayMs: 5000,
  /** After these the server doesn't want us back. */
  terminalCloseCodes: [1002, 1008, 4001, 4003],
} as const

export const presenceConfig = {
  heartbeatIntervalMs: 30_000,
  statsRefetchIntervalMs: 15_000,
  statsStaleTimeMs: 10_000,
} as const
