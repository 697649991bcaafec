import type { GamePolicy } from './game-policy'

/** Separate from the game's policy, so that the site's chunks don't contain the rest of it. */
export const gameClientConfig = {
  framesPerSecond: 60,
  leaderboardPageSize: 10,
} as const satisfies Partial<typeof GamePolicy>
