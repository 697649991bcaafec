/** Rules that the game page, the site's game page and the server share. */
export const GamePolicy = {
  checkpointSeconds: 10,
  framesPerSecond: 60,
  leaderboardPageSize: 10,
  maxBatchActions: 4800,
  maxBatchTicks: 1200,
} as const
