/*
 * Lists the upgrades of a run as data: each has a lane, a cap, the stat changes of one rank, and a
 * function that words such changes in Russian for the player. The texts take their figures from
 * the effects passed in, or from PLAYER and COMBAT, so a changed number changes its text as well.
 * A helper checks each entry against its own effects and then widens its type, so that all fit
 * into one list. Contracts for endless runs form a second list, and a table keyed by upgrade id
 * holds other names for some heroes.
 */
import type { GameCharacter } from '@/shared/contracts/games.contract'
import { COMBAT, PLAYER, type PlayerStats } from './balance'

/**
 * The two extra names are speeds: the texts below present them as attack speed and dash recovery.
 */
export type Stat = keyof PlayerStats | 'haste' | 'dashHaste'
/**
 * Units depend on the stat. The texts read damage 0.18 as 18% of the base, knifeCount 1 as one
 * more target, and regen 0.18 as health per second.
 */
export type Effects = Partial<Record<Stat, number>>

type Lane = 'attack' | 'tactics' | 'survival'

/**
 * `Changed` names the stats that the entry surely changes. `describe` must stay a method:
 * TypeScript compares method parameters loosely, and with a function property, strict function
 * types would refuse an Upgrade<'damage'> as a plain Upgrade.
 */
export interface Upgrade<Changed extends Stat = never> {
  /**
   * Also the key in UPGRADE_NAMES, so renaming an id there and here must go together.
   */
  id: string
  name: string
  /** The only hero to whom it is offered. */
  char?: GameCharacter
  lane: Lane
  color: 'orange' | 'cyan' | 'red'
  /** The highest rank; contracts have none. */
  cap: number | null
  minLevel?: number
  /**
   * Set on the contracts, and on no entry of UPGRADES.
   */
  mode?: 'endless'
  /** The effects of one rank. */
  effects: Effects & Record<Changed, number>
  /** The description of such effects. */
  describe(effects: Effects & Record<Changed, number>): string
}

const plural = new Intl.PluralRules('ru')
const decimals = new Intl.NumberFormat('ru', { maximumFractionDigits: 2 })
/**
 * Rounding hides binary fractions: 0.14 * 100 is 14.000000000000002, shown as 14%.
 */
const percent = (value: number) => `${Math.round(value * 100)}%`
/**
 * Russian format with a decimal comma: 0.18 becomes 0,18.
 */
const decimal = (value: number) => decimals.format(value)

type Forms = Record<'one' | 'few' | 'many' | 'other', string>
/**
 * Russian picks the form by the last digits: 1 and 21 take `one`, 2 to 4 `few`, 5 and 11 `many`,
 * and fractions `other`. These four are all that the Russian rules return, which makes the cast
 * hold.
 */
const counted = (value: number, forms: Forms) =>
  `${value} ${forms[plural.select(value) as keyof Forms]}`

const targets = { one: 'цель', few: 'цели', many: 'целей', other: 'цели' }
const piercedTargets = {
  one: 'пробиваемая цель',
  few: 'пробиваемые цели',
  many: 'пробиваемых целей',
  other: 'пробиваемой цели',
}
const controlledDemons = {
  one: 'подчинённый демон',
  few: 'подчинённых демона',
  many: 'подчинённых демонов',
  other: 'подчинённого демона',
}

/** Lets `describe` rely on the effects that its own upgrade has. */
const upgrade = <Changed extends Stat>(entry: Upgrade<Changed>): Upgrade => entry

export const OFFER_LANES: Lane[] = ['attack', 'tactics', 'survival']

// Offers are drawn by index in this list.
export const UPGRADES: Upgrade[] = [
  upgrade({
    id: 'damage',
    name: 'Зубья из стали',
    lane: 'attack',
    color: 'orange',
    cap: 4,
    effects: { damage: 0.18 },
    describe: ({ damage }) => `+${percent(damage)} к базовому урону`,
  }),
  upgrade({
    id: 'rate',
    name: 'Полный газ',
    lane: 'attack',
    color: 'orange',
    cap: 4,
    effects: { haste: 0.14 },
    describe: ({ haste }) => `+${percent(haste)} к скорости атак`,
  }),
  upgrade({
    id: 'critical',
    name: 'В самое сердце',
    lane: 'attack',
    color: 'orange',
    cap: 3,
    effects: { criticalChance: 0.12 },
    // The doubling is fixed wording; the effect carries only the chance.
    describe: ({ criticalChance }) => `+${percent(criticalChance)} к шансу двойного урона`,
  }),
  upgrade({
    id: 'knives',
    name: 'Охотничьи ножи',
    lane: 'attack',
    color: 'cyan',
    cap: 3,
    effects: { knifeCount: 1, damage: -0.06 },
    // The damage effect is negative. The text has its own minus sign, so the value is negated
    // first: -0.06 becomes −6%. Power, interval and range are constants, so the text doesn't
    // follow the player's current stats.
    describe: ({ knifeCount, damage }) =>
      `+${counted(knifeCount, targets)} для ножей: ${percent(PLAYER.knifePower)} урона каждые ${decimal(PLAYER.knifeRate)} сек. Дальность ${PLAYER.knifeRange}. −${percent(-damage)} базового урона`,
  }),
  upgrade({
    id: 'redline',
    name: 'Красная черта',
    lane: 'attack',
    color: 'red',
    cap: 2,
    minLevel: 6,
    effects: { damage: 0.3, maxHp: -0.1 },
    // Negated for the same reason: -0.1 is shown as −10%.
    describe: ({ damage, maxHp }) =>
      `+${percent(damage)} к базовому урону, −${percent(-maxHp)} базового здоровья`,
  }),
  upgrade({
    id: 'pierce',
    name: 'Кровавый насквозь',
    char: 'saelis',
    lane: 'attack',
    color: 'red',
    cap: 3,
    effects: { pierce: 1, pierceRetention: 0.05 },
    // One rank reads as one more pierced target and 5% more damage kept after each.
    describe: ({ pierce, pierceRetention }) =>
      `+${counted(pierce, piercedTargets)}, +${percent(pierceRetention)} сохранения урона за каждой целью`,
  }),
  upgrade({
    id: 'cleave',
    name: 'Широкий распил',
    char: 'torvik',
    lane: 'attack',
    color: 'orange',
    cap: 3,
    effects: { attackTargets: 1 },
    describe: ({ attackTargets }) => `+${counted(attackTargets, targets)} для каждого взмаха секир`,
  }),
  upgrade({
    id: 'edict',
    name: 'Все под прицелом',
    char: 'veyra',
    lane: 'attack',
    color: 'orange',
    cap: 2,
    effects: { markTargets: 1 },
    describe: ({ markTargets }) => `+${counted(markTargets, targets)} для каждого приказа`,
  }),
  upgrade({
    id: 'range',
    name: 'Длинная цепь',
    lane: 'tactics',
    color: 'orange',
    cap: 3,
    effects: { range: 0.15, knifeRange: 0.15 },
    // A single figure speaks for weapon and knives, so `range` and `knifeRange` must stay equal
    // for the text to be true.
    describe: ({ range }) => `+${percent(range)} к базовой дальности оружия и ножей`,
  }),
  upgrade({
    id: 'speed',
    name: 'Без тормозов',
    lane: 'tactics',
    color: 'cyan',
    cap: 3,
    effects: { speed: 0.08 },
    describe: ({ speed }) => `+${percent(speed)} к базовой скорости движения`,
  }),
  upgrade({
    id: 'dash',
    name: 'Рывок сквозь ад',
    lane: 'tactics',
    color: 'cyan',
    cap: 3,
    effects: { dashHaste: 0.25, dashDamage: 0.45 },
    describe: ({ dashHaste, dashDamage }) =>
      `+${percent(dashHaste)} к восстановлению рывка, +${percent(dashDamage)} к его базовому урону`,
  }),
  upgrade({
    id: 'afterimage',
    name: 'На выходе из рывка',
    lane: 'attack',
    color: 'cyan',
    cap: 2,
    effects: { afterimage: 0.75 },
    // The window is read from COMBAT and is the same at every rank.
    describe: ({ afterimage }) =>
      `Следующая атака после рывка: +${percent(afterimage)} урона. Окно ${COMBAT.afterimageWindow} сек.`,
  }),
  upgrade({
    id: 'blood',
    name: 'Плохая кровь',
    lane: 'tactics',
    color: 'red',
    cap: 3,
    effects: { bloodGain: 0.2, formDuration: 1 },
    // The duration is inserted unformatted, which suits whole seconds; a fraction would show a
    // point instead of the comma.
    describe: ({ bloodGain, formDuration }) =>
      `+${percent(bloodGain)} к заряду от убийств и крови, +${formDuration} сек. способности`,
  }),
  upgrade({
    id: 'surge',
    name: 'Пик силы',
    lane: 'attack',
    color: 'red',
    cap: 3,
    effects: { formDamage: 0.25 },
    describe: ({ formDamage }) => `+${percent(formDamage)} ко всему урону во время способности`,
  }),
  upgrade({
    id: 'rev',
    name: 'Сердце секиры',
    char: 'torvik',
    lane: 'tactics',
    color: 'orange',
    cap: 3,
    effects: { formHaste: 0.18 },
    describe: ({ formHaste }) => `+${percent(formHaste)} к скорости атак в форме демона`,
  }),
  upgrade({
    id: 'dominion',
    name: 'Иерархия страха',
    char: 'veyra',
    lane: 'tactics',
    color: 'orange',
    cap: 3,
    effects: { controlMax: 1, allyDamage: 0.15 },
    describe: ({ controlMax, allyDamage }) =>
      `+${counted(controlMax, controlledDemons)}, +${percent(allyDamage)} к базовому урону союзников`,
  }),
  upgrade({
    id: 'health',
    name: 'Ещё один шанс',
    lane: 'survival',
    color: 'red',
    cap: 3,
    effects: { maxHp: 0.18 },
    // The second sentence is fixed wording: no entry in `effects` stands for the restored health.
    describe: ({ maxHp }) =>
      `+${percent(maxHp)} базового здоровья. Восстанавливает добавленное здоровье`,
  }),
  upgrade({
    id: 'regen',
    name: 'Жажда жизни',
    lane: 'survival',
    color: 'red',
    cap: 3,
    effects: { regen: 0.18 },
    // Not a percentage: movePlayer adds `regen * dt` to the health, so 0.18 gives 1.8 health in
    // ten seconds.
    describe: ({ regen }) => `+${decimal(regen)} здоровья в секунду`,
  }),
  upgrade({
    id: 'armor',
    name: 'Крепкий контракт',
    lane: 'survival',
    color: 'red',
    cap: 3,
    effects: { armor: 0.1 },
    // Armor is a positive effect, so the minus sign comes from the text alone: 0.1 reads as −10%
    // incoming damage.
    describe: ({ armor }) => `−${percent(armor)} входящего урона`,
  }),
  upgrade({
    id: 'thorns',
    name: 'Ответный удар',
    lane: 'attack',
    color: 'red',
    cap: 3,
    effects: { thorns: 0.75 },
    describe: ({ thorns }) =>
      `При получении урона: ${percent(thorns)} урона оружия всем врагам рядом`,
  }),
  upgrade({
    id: 'magnet',
    name: 'Охотничий инстинкт',
    lane: 'survival',
    color: 'cyan',
    cap: 2,
    effects: { magnet: 0.3 },
    describe: ({ magnet }) => `+${percent(magnet)} к базовому радиусу сбора опыта и крови`,
  }),
]

/** Offered in an endless run when a lane has nothing else left. */
export const CONTRACTS: Upgrade[] = [
  upgrade({
    id: 'endlessDamage',
    name: 'Цена силы',
    lane: 'attack',
    color: 'orange',
    cap: null,
    mode: 'endless',
    effects: { damage: 0.04 },
    // Worded like the ordinary damage upgrade, but a rank gives 4% instead of 18%, and the ranks
    // have no cap.
    describe: ({ damage }) => `+${percent(damage)} к базовому урону`,
  }),
  upgrade({
    id: 'endlessHaste',
    name: 'Ни секунды покоя',
    lane: 'tactics',
    color: 'cyan',
    cap: null,
    mode: 'endless',
    effects: { haste: 0.04 },
    // Attack speed stands in the tactics lane here, while the ordinary upgrade of the same stat is
    // in the attack lane. This way each lane has exactly one contract.
    describe: ({ haste }) => `+${percent(haste)} к скорости атак`,
  }),
  upgrade({
    id: 'endlessHealth',
    name: 'Ещё один контракт',
    lane: 'survival',
    color: 'red',
    cap: null,
    mode: 'endless',
    effects: { maxHp: 0.04 },
    describe: ({ maxHp }) => `+${percent(maxHp)} к базовому здоровью`,
  }),
]

/**
 * Contracts come last, so an index into UPGRADES means the same entry here.
 */
export const ALL_UPGRADES = [...UPGRADES, ...CONTRACTS]

/** Upgrade names that differ between heroes. */
export const UPGRADE_NAMES: Partial<Record<GameCharacter, Record<string, string>>> = {
  saelis: {
    damage: 'Багровая сталь',
    range: 'Длинное древко',
    rate: 'Алый шквал',
    blood: 'Кровавый аппетит',
  },
  veyra: {
    damage: 'Тяжесть приказа',
    range: 'Дальний приказ',
    rate: 'Без возражений',
    blood: 'Сила контракта',
  },
}
