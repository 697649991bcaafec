/** Rules shared by the game, the site and the server. */
export const GamePolicy = {
  checkpointSeconds: 10,
  framesPerSecond: 60,
  leaderboardPageSize: 10,
  maxBatchActions: 4800,
  maxBatchTicks: 1200,
} as const
