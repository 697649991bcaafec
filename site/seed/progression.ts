/*
 * Supplies the starting progress of some users, keyed by user id. The table is written with
 * readable names, and `seedProgression` turns each one into an id through `personId`. Each call
 * builds a new map, but the seed objects in it are the same ones.
 */
import { personId } from './people'

/** A user's XP a month ago, and their habits. */
export interface ProgressionSeed {
  earned: number
  /** Consecutive days including today. */
  streak: number
  /**
   * At least as large as `streak` in each row, as the current run counts too: 58 against 42, or
   * 365 against 365.
   */
  longest: number
  /** Episodes per evening. */
  episodesPerDay: number
  /** Hasn't visited the site today. */
  missedToday?: true
}

const progressionSeeds: Record<string, ProgressionSeed> = {
  mika: { earned: 25_230, streak: 42, longest: 58, episodesPerDay: 1.5 },
  sova: { earned: 196_000, streak: 365, longest: 365, episodesPerDay: 3 },
  rin_s: { earned: 21_300, streak: 6, longest: 31, episodesPerDay: 1 },
  oleg_kometa: { earned: 34_900, streak: 2, longest: 90, episodesPerDay: 0.7 },
  chai_posle_polunochi: { earned: 72_000, streak: 1, longest: 19, episodesPerDay: 6 },
  tasya_m: { earned: 0, streak: 3, longest: 5, episodesPerDay: 0.5 },
  lev_v_teni: { earned: 9400, streak: 13, longest: 13, episodesPerDay: 1 },
  nika: { earned: 12_700, streak: 1, longest: 8, episodesPerDay: 0.4 },
  g_polozov: { earned: 5200, streak: 7, longest: 21, episodesPerDay: 0.6 },
  yura_ok: { earned: 58_300, streak: 99, longest: 120, episodesPerDay: 2, missedToday: true },
  aya_aya: { earned: 0, streak: 12, longest: 12, episodesPerDay: 1 },
}

/** By user id. */
export function seedProgression(): Map<string, ProgressionSeed> {
  // A user without a row is absent from the map, so a lookup gives undefined, not zeros.
  return new Map(Object.entries(progressionSeeds).map(([person, seed]) => [personId(person), seed]))
}
