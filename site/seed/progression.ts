import { personId } from './people'

/** A user's XP a month ago, and their habits. */
export interface ProgressionSeed {
  earned: number
  /** Consecutive days including today. */
  streak: number
  longest: number
  /** Episodes per evening. */
  evening: number
  /** Hasn't visited the site today. */
  isAway?: true
}

const pasts: Record<string, ProgressionSeed> = {
  mika: { earned: 25_230, streak: 42, longest: 58, evening: 1.5 },
  sova: { earned: 196_000, streak: 365, longest: 365, evening: 3 },
  rin_s: { earned: 21_300, streak: 6, longest: 31, evening: 1 },
  oleg_kometa: { earned: 34_900, streak: 2, longest: 90, evening: 0.7 },
  chai_posle_polunochi: { earned: 72_000, streak: 1, longest: 19, evening: 6 },
  tasya_m: { earned: 0, streak: 3, longest: 5, evening: 0.5 },
  lev_v_teni: { earned: 9400, streak: 13, longest: 13, evening: 1 },
  nika: { earned: 12_700, streak: 1, longest: 8, evening: 0.4 },
  g_polozov: { earned: 5200, streak: 7, longest: 21, evening: 0.6 },
  yura_ok: { earned: 58_300, streak: 99, longest: 120, evening: 2, isAway: true },
  aya_aya: { earned: 0, streak: 12, longest: 12, evening: 1 },
}

/** By user id. */
export function seedProgression(): Map<string, ProgressionSeed> {
  return new Map(Object.entries(pasts).map(([person, past]) => [personId(person), past]))
}
