/*
 * Holds one best run per player, written down by username, and hands the runs out keyed by user
 * id.
 */
import type { GameRankEntry } from '@/shared/contracts/games.contract'
import { personId } from './people'

/** A player's best ranked run. */
export type BestRun = Pick<GameRankEntry, 'character' | 'score' | 'ticks' | 'kills' | 'bosses'>

// Durations and kills are realistic for the scores.
const runs: Record<string, BestRun> = {
  lev_v_teni: { character: 'veyra', score: 73_050, ticks: 49_541, kills: 3429, bosses: 5 },
  rin_s: { character: 'saelis', score: 57_546, ticks: 42_704, kills: 2694, bosses: 4 },
  chai_posle_polunochi: {
    character: 'veyra',
    score: 48_910,
    ticks: 35_310,
    kills: 2302,
    bosses: 4,
  },
  sova: { character: 'torvik', score: 29_020, ticks: 43_501, kills: 1418, bosses: 4 },
  oleg_kometa: { character: 'torvik', score: 28_751, ticks: 40_020, kills: 1410, bosses: 4 },
  yura_ok: { character: 'saelis', score: 22_758, ticks: 20_160, kills: 1185, bosses: 2 },
  tasya_m: { character: 'torvik', score: 17_083, ticks: 20_040, kills: 951, bosses: 2 },
  g_polozov: { character: 'veyra', score: 12_475, ticks: 14_230, kills: 702, bosses: 1 },
  nika: { character: 'saelis', score: 6911, ticks: 10_190, kills: 434, bosses: 0 },
  den_2000: { character: 'torvik', score: 5881, ticks: 10_060, kills: 402, bosses: 0 },
  mika: { character: 'torvik', score: 1763, ticks: 5020, kills: 143, bosses: 0 },
}

/** Best runs by user id. */
export function seedLeaderboard(): Map<string, BestRun> {
  // A username missing from people.ts makes `personId` throw, so a typo stops the seeding. The map
  // is new on each call, but the runs in it are the shared objects from `runs`: replace an entry
  // rather than changing its fields. Entries keep the order above, highest score first.
  return new Map(Object.entries(runs).map(([player, run]) => [personId(player), run]))
}
