import type { GamePolicy } from './game-policy'

/** What the site's pages need of the game's policy, which would bring more than that into their script. */
export const gameClientConfig = {
  framesPerSecond: 60,
  leaderboardPageSize: 10,
} as const satisfies Partial<typeof GamePolicy>
