/** The game's own policy holds the same values. */
export const gameClientConfig = { framesPerSecond: 60, leaderboardPageSize: 10 } as const
