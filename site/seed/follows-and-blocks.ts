/*
 * Builds the starting social graph as pairs of user ids. The named users' follows are written out
 * by hand, while those of background users are computed from their position by `followedBy`, which
 * also keeps them clear of pending requests and blocks. `createRelation` then turns the pairs of
 * each kind into dated records.
 */
import { backgroundUsers } from './background-users'
import { personId } from './people'

export interface UserRelation {
  id: string
  from: string
  to: string
  created_at: string
}

/** Who follows whom, newest first. */
const follows: Record<string, string[]> = {
  mika: ['rin_s', 'oleg_kometa', 'tasya_m', 'lev_v_teni', 'nika', 'g_polozov', 'sova', 'aya_aya'],
  sova: ['mika', 'yura_ok', 'rin_s', 'den_2000'],
  rin_s: ['mika', 'oleg_kometa', 'tasya_m', 'chai_posle_polunochi', 'aya_aya'],
  oleg_kometa: ['mika', 'rin_s', 'g_polozov', 'yura_ok'],
  chai_posle_polunochi: ['rin_s', 'lev_v_teni'],
  tasya_m: ['mika', 'rin_s', 'nika'],
  lev_v_teni: ['mika', 'chai_posle_polunochi', 'den_2000'],
  nika: ['mika', 'tasya_m', 'g_polozov', 'aya_aya', 'rin_s'],
  g_polozov: ['oleg_kometa', 'mika', 'nika'],
  yura_ok: ['mika', 'sova', 'oleg_kometa'],
  aya_aya: ['mika', 'nika'],
}

/** Follow requests. Mika's profile is public by now, but she hasn't answered them. */
const requests: [from: string, to: string][] = [
  ['novyi_sosed', 'mika'],
  ['katya_perviy_raz', 'mika'],
  ['zima_blizko', 'mika'],
  ['tasya_m', 'chai_posle_polunochi'],
  ['nika', 'chai_posle_polunochi'],
  ['moh_i_kamen', 'chai_posle_polunochi'],
]

const blocks: [from: string, to: string][] = [
  ['mika', 'final_rasskazhu'],
  ['rin_s', 'final_rasskazhu'],
  ['dver_na_zamke', 'mika'],
]

/** Who a background user follows: nearly all follow Mika. */
function followedBy(username: string, index: number): string[] {
  const known = Object.keys(follows)
  // Walks the eleven named followers at four strides, so neighbours get different sets. Index 3
  // gives places 3, 6, 9 and 12 % 11 = 1: oleg_kometa, lev_v_teni, yura_ok and sova. Index 0 gives
  // mika four times, which the set reduces to one.
  const favourites = [1, 2, 3, 4].flatMap((step) => known[(index * step) % known.length] ?? [])
  const followed = new Set(['mika', ...favourites])
  // A pair with the user on either side contributes both names, so somebody with an open request
  // or a block doesn't also follow the other person.
  const excluded = [...requests, ...blocks].flatMap((pair) => (pair.includes(username) ? pair : []))
  return [...followed].filter((name) => !excluded.includes(name) && name !== 'chai_posle_polunochi')
}

/** Initial follows, follow requests and blocks. */
export function seedRelations(
  now: number,
): Record<'follows' | 'requests' | 'blocks', UserRelation[]> {
  const hour = 3_600_000
  // Dates come from the position in each kind's own array: the first relation is 3.6 hours old,
  // the second 12.6. Reordering the pairs therefore changes their dates.
  const createRelation = ([from, to]: [string, string], index: number): UserRelation => ({
    id: crypto.randomUUID(),
    from: personId(from),
    to: personId(to),
    created_at: new Date(now - (index + 0.4) * 9 * hour).toISOString(),
  })
  const backgroundFollows = backgroundUsers.map(
    ([name], index) => [name, followedBy(name, index)] as const,
  )
  const followed = [...Object.entries(follows), ...backgroundFollows].flatMap(([from, names]) =>
    names.map((to): [string, string] => [from, to]),
  )
  return {
    follows: followed.map(createRelation),
    requests: requests.map(createRelation),
    blocks: blocks.map(createRelation),
  }
}
