/*
 * Turns the ranks a hero has taken into stats and draws the upgrades offered next. deriveStats
 * starts from the base values on each call and sums the bonuses before it applies them, so nothing
 * accumulates between calls. drawOffers narrows the catalog by hero, level and cap, then picks
 * with the random source it is given. Neither changes the ranks; the only state that moves on is
 * that of the random source.
 */
import type { GameCharacter } from '@/shared/contracts/games.contract'
import { CHARACTERS, type GameMode, PLAYER, type PlayerStats, PROGRESSION } from './balance'
import type { Random } from './random'
import {
  ALL_UPGRADES,
  CONTRACTS,
  OFFER_LANES,
  type Stat,
  UPGRADE_NAMES,
  UPGRADES,
  type Upgrade,
} from './upgrade-catalog'

/** An upgrade as it appears to a hero. */
export interface UpgradeView extends Upgrade {
  /** The description of one rank. */
  detail: string
}

/** Ranks by upgrade, in the order in which the upgrades were first taken. */
export type Ranks = Record<string, number>

/**
 * Bonuses to these are plain amounts, while those to multipliedStats are fractions of the base.
 * haste and dashHaste are in neither list, since deriveStats divides by them.
 */
const addedStats = [
  'regen',
  'armor',
  'criticalChance',
  'formDuration',
  'formDamage',
  'formHaste',
  'pierce',
  'pierceRetention',
  'controlMax',
  'knifeCount',
  'afterimage',
  'thorns',
  'attackTargets',
  'markTargets',
] as const

const multipliedStats = [
  'damage',
  'maxHp',
  'speed',
  'range',
  'magnet',
  'bloodGain',
  'dashDamage',
  'allyDamage',
  'knifeRange',
] as const

function findUpgrade(id: string): Upgrade {
  const found = ALL_UPGRADES.find((upgrade) => upgrade.id === id)
  if (!found) throw new TypeError(`Неизвестное усиление: ${id}`)
  return found
}

export function getUpgrade(id: string, character: GameCharacter): UpgradeView {
  const upgrade = findUpgrade(id)
  return {
    ...upgrade,
    name: UPGRADE_NAMES[character]?.[id] ?? upgrade.name,
    detail: upgrade.describe(upgrade.effects),
  }
}

/** The hero's stats with these ranks. Throws if the hero can't have them. */
export function deriveStats(character: GameCharacter, ranks: Ranks): PlayerStats {
  if (!Object.hasOwn(CHARACTERS, character)) {
    throw new TypeError(`Неизвестный персонаж: ${character}`)
  }
  const bonuses = sumBonuses(character, ranks)
  const bonus = (stat: Stat) => bonuses.get(stat) ?? 0
  const stats: PlayerStats = { ...PLAYER, ...CHARACTERS[character].stats }
  for (const stat of addedStats) stats[stat] += bonus(stat)
  // Ranks add up before they multiply: four ranks of +18% damage give 1 + 0.72 = 1.72, not 1.18 to
  // the fourth power.
  for (const stat of multipliedStats) stats[stat] *= 1 + bonus(stat)
  stats.maxHp = Math.round(stats.maxHp)
  // These are times, so a bonus shortens them: a knifeRate of 1.1 with 0.56 haste becomes about
  // 0.705.
  stats.rate /= 1 + bonus('haste')
  stats.knifeRate /= 1 + bonus('haste')
  stats.dashMax /= 1 + bonus('dashHaste')
  return stats
}

function sumBonuses(character: GameCharacter, ranks: Ranks): Map<Stat, number> {
  const bonuses = new Map<Stat, number>()
  // Floating-point sums depend on the order, so it must not be the order of taking.
  for (const id of Object.keys(ranks).sort()) {
    const { cap, char, effects } = findUpgrade(id)
    const rank = ranks[id] ?? 0
    // An upgrade that was not taken must be absent rather than 0. A cap of null means no upper
    // limit.
    const allowed = Number.isInteger(rank) && rank >= 1 && (cap === null || rank <= cap)
    if (!allowed || (char && char !== character)) {
      throw new RangeError(`Недопустимый уровень усиления: ${id}`)
    }
    for (const [stat, amount] of Object.entries(effects) as [Stat, number][]) {
      bonuses.set(stat, (bonuses.get(stat) ?? 0) + amount * rank)
    }
  }
  return bonuses
}

/** Up to three upgrades to choose from: one per lane, then any others. */
export function drawOffers(
  character: GameCharacter,
  level: number,
  ranks: Ranks,
  random: Random,
  mode: GameMode = 'survival',
): UpgradeView[] {
  const pool = UPGRADES.filter(
    ({ id, char, cap, minLevel = 1 }) =>
      (!char || char === character) &&
      minLevel <= level &&
      (cap === null || (ranks[id] ?? 0) < cap),
  )
  const drawn: Upgrade[] = []
  // Taking an upgrade out of the pool keeps it from being offered twice. The pool is filter's own
  // array, so the catalog stays whole.
  const take = (upgrade: Upgrade) => drawn.push(...pool.splice(pool.indexOf(upgrade), 1))

  for (const lane of OFFER_LANES) {
    const candidates = pool.filter((upgrade) => upgrade.lane === lane)
    // A lane uses one random number if it has candidates, and contracts use none. More or fewer
    // calls would shift the later draws from the same seed.
    if (candidates.length > 0) take(drawWeighted(candidates, ranks, random))
    else if (mode === 'endless') drawn.push(...CONTRACTS.filter((upgrade) => upgrade.lane === lane))
  }
  // Fills up without regard to lane or weight. If the pool runs dry, fewer than three offers come
  // back, possibly none.
  while (drawn.length < 3 && pool.length > 0) {
    drawn.push(...pool.splice(Math.floor(random() * pool.length), 1))
  }
  return drawn.map(({ id }) => getUpgrade(id, character))
}

/** Upgrades that the player already has are drawn more often. */
function drawWeighted(candidates: Upgrade[], ranks: Ranks, random: Random): Upgrade {
  const weight = ({ id }: Upgrade) => (ranks[id] ? PROGRESSION.continuationWeight : 1)
  const total = candidates.reduce((sum, upgrade) => sum + weight(upgrade), 0)
  // The weights are subtracted until the roll is used up. With weights 1, 2, 1 and a random value
  // of 0.5 the roll goes 2, 1, −1, so the second upgrade is chosen.
  let roll = random() * total
  for (const upgrade of candidates) {
    roll -= weight(upgrade)
    if (roll < 0) return upgrade
  }
  throw new RangeError('Некорректное распределение усилений')
}
