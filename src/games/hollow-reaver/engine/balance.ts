/*
 * Holds the tuning numbers of the game and works out how hard a run is at a given second. Other
 * engine files read the tables directly, while `encounterAt` blends the `ENCOUNTERS` keyframes
 * into a single `Encounter`. Up to `RUN_SECONDS` it interpolates between two neighbouring
 * keyframes; past that, endless mode hands over to `endlessEncounter`, which grows the last
 * keyframe by the `ENDLESS` rates. Returned encounters share their weight arrays with the tables,
 * so callers must treat them as read-only.
 */
import type { GameCharacter } from '@/shared/contracts/games.contract'
import { pow } from './math'

// Distances are in world units, times in seconds. `rate` of heroes and knives is the interval between attacks; `rate`
// of an encounter is spawns per second. Replays depend on every number here.

export const RUN_SECONDS = 300
/** The origin is the top left corner; y points down. */
export const WORLD = { w: 2400, h: 1800 }

/**
 * In survival each experience threshold is the previous one times `xpGrowth` plus `xpStep`,
 * rounded: 24 gives 24 × 1.16 + 7 = 34.84, so 35, and then 48. Endless mode starts from `firstXp`
 * too, but grows it by the values in `ENDLESS`.
 */
export const PROGRESSION = {
  firstXp: 24,
  xpGrowth: 1.16,
  xpStep: 7,
  rerolls: 2,
  /** How much likelier an upgrade is offered again once the player has it. */
  continuationWeight: 3,
}

/**
 * A boss is worth its fixed score plus its wave times `bossWave`, so the boss of wave 3 gives 500
 * + 3 × 100 = 800. `reward` looks up `enemies` by enemy type without a fallback, so a new type
 * needs an entry here.
 */
export const SCORE = {
  second: 1,
  enemies: { imp: 10, runner: 15, brute: 35, spitter: 25, boss: 500 },
  bossWave: 100,
}

/**
 * The keys also matter at run time: `Game.start` rejects a mode that is not an own key of this
 * object.
 */
export const MODES = {
  survival: { title: 'До рассвета', description: 'Переживи пять минут и победи босса.' },
  endless: {
    title: 'Бесконечная ночь',
    description: 'Без рассвета. Выживай, усиливайся и набирай очки.',
  },
}
export type GameMode = keyof typeof MODES

/**
 * The rate, health, damage and speed growth of demons counts waves of 90 seconds after
 * `RUN_SECONDS`. Experience counts levels instead: level 2 needs 24 × 1.35 to the power 1.6, which
 * rounds to 39.
 */
export const ENDLESS = {
  waveSeconds: 90,
  firstBossTime: 150,
  maxBosses: 3,
  healthGrowth: 0.3,
  healthCurve: 1.5,
  damageGrowth: 0.15,
  rateGrowth: 0.1,
  speedGrowth: 0.04,
  speedLimit: 1.7,
  bossHealthGrowth: 0.65,
  experienceGrowth: 0.35,
  experienceCurve: 1.6,
}

export type BossId = 'night' | 'rust' | 'hunger' | 'echo' | 'abyss'
export type BossSkill = 'charge' | 'salvo' | 'summon'

interface BossKind {
  id: BossId
  name: string
  color: string
  /** Multiplies the base boss. */
  health: number
  speed: number
  damage: number
  /** Used in this order. */
  skills: BossSkill[]
}

// The sprite of a boss depends on its index.
export const BOSSES: BossKind[] = [
  {
    id: 'night',
    name: 'Демон ночи',
    color: '#ff793d',
    health: 1,
    speed: 1,
    damage: 1,
    skills: ['charge'],
  },
  {
    id: 'rust',
    name: 'Демон ржавчины',
    color: '#d0a467',
    health: 0.85,
    speed: 0.8,
    damage: 0.9,
    skills: ['salvo'],
  },
  {
    id: 'hunger',
    name: 'Демон голода',
    color: '#89caa6',
    health: 1.1,
    speed: 0.9,
    damage: 0.9,
    skills: ['summon', 'charge'],
  },
  {
    id: 'echo',
    name: 'Демон эха',
    color: '#ab96de',
    health: 0.9,
    speed: 1.15,
    damage: 0.85,
    skills: ['salvo', 'charge'],
  },
  {
    id: 'abyss',
    name: 'Демон бездны',
    color: '#e66888',
    health: 1.2,
    speed: 1,
    damage: 1.1,
    skills: ['salvo', 'summon', 'charge'],
  },
]

/** The base stats of every hero; a hero's own `stats` are added to them. */
export const PLAYER = {
  regen: 0.12,
  bloodGain: 1,
  armor: 0,
  criticalChance: 0,
  criticalMultiplier: 2,
  dashMax: 2.8,
  dashDamage: 65,
  formDuration: 8,
  formDamage: 0,
  formHaste: 0,
  pierce: 2,
  pierceRetention: 0.85,
  controlMax: 2,
  allyDamage: 1,
  attackTargets: 4,
  markTargets: 2,
  knifeCount: 0,
  knifePower: 0.6,
  knifeRange: 480,
  knifeRate: 1.1,
  afterimage: 0,
  thorns: 0,
}

/**
 * `formRate` shortens the attack interval, so 0.5 seconds becomes 0.35 during a form.
 * `dashInvulnerability` outlasts `dashDuration`, which protects the player for a moment after the
 * dash has ended inside a crowd. Kills alone, at 1.5 charge each, need 67 to fill the capacity of
 * 100 when `bloodGain` is 1.
 */
export const COMBAT = {
  formRate: 0.7,
  formRange: 1.3,
  formSpeed: 1.1,
  activationInvulnerability: 0.6,
  activationHealing: 8,
  dashDuration: 0.2,
  dashInvulnerability: 0.28,
  dashSpeed: 3.8,
  hurtInvulnerability: 0.65,
  upgradeInvulnerability: 0.35,
  afterimageWindow: 2,
  bloodCapacity: 100,
  killCharge: 1.5,
  bloodDropChance: 0.22,
  bloodDropCharge: 8,
  bruteDropCharge: 12,
  bloodHealing: 0.5,
  knifeSpeed: 650,
  knifeRadius: 4,
  thornsRadius: 145,
  allyRate: 0.8,
  allyPower: 0.65,
  allySpeed: 1.5,
  controlRadius: 480,
}

type HeroStat = 'maxHp' | 'speed' | 'damage' | 'range' | 'rate' | 'magnet'
export type PlayerStats = typeof PLAYER & Record<HeroStat, number>

export interface Character {
  id: GameCharacter
  name: string
  role: string
  /** The name of the active form. */
  title: string
  ability: string
  /** The name of what charges the form. */
  resource: string
  color: string
  art: string
  /** The start button's label. */
  start: string
  summary: string
  /**
   * A hero may also set values that `PLAYER` has, as saelis does with a `pierce` of 3.
   */
  stats: Record<HeroStat, number> & Partial<typeof PLAYER>
  attack: {
    formDamage: number
    /** Half the angle of the sweep. */
    arc?: number
    /** Angles of the form's spears, relative to the aim. */
    spread?: number[]
    formExtraTargets?: number
    /** The speed factor of hostile demons during the form. */
    controlSlow?: number
  }
}

/**
 * `satisfies` checks every hero against `Character` but keeps the exact shape of each entry. That
 * is why `CHARACTERS.veyra.attack.controlSlow` is a plain number in `approach`, although the
 * interface declares it optional.
 */
export const CHARACTERS = {
  torvik: {
    id: 'torvik',
    name: 'ТОРВИК',
    role: 'Ближний бой',
    title: 'СЕКИРНЫЙ ДЕМОН',
    ability: 'ПОЛНЫЙ ГАЗ',
    resource: 'КРОВЬ',
    color: '#ff793d',
    art: 'key-art.webp',
    start: 'ЗАВЕСТИ СЕКИРУ',
    summary:
      'Широкий удар секирами и запас здоровья. Подходи ближе, прорывайся рывком и собирай кровь для формы демона.',
    stats: { maxHp: 130, speed: 225, damage: 36, range: 128, rate: 0.5, magnet: 135 },
    attack: { arc: Math.PI * 0.55, formDamage: 1.8 },
  },
  saelis: {
    id: 'saelis',
    name: 'САЭЛИС',
    role: 'Кровавое оружие',
    title: 'КРОВАВЫЙ АРСЕНАЛ',
    ability: 'КРОВАВЫЙ АРСЕНАЛ',
    resource: 'КРОВЬ',
    color: '#f9678c',
    art: 'saelis.webp',
    start: 'ВЫПУСТИТЬ САЭЛИС',
    summary:
      'Копья пробивают строй демонов. Выстраивай врагов в линию; кровавый арсенал раскрывает атаку веером.',
    stats: { maxHp: 120, speed: 220, damage: 34, range: 285, rate: 0.65, magnet: 135, pierce: 3 },
    attack: { formDamage: 1.5, spread: [-0.32, 0, 0.32] },
  },
  veyra: {
    id: 'veyra',
    name: 'ВЕЙРА',
    role: 'Контроль демонов',
    title: 'ПОДЧИНЕНИЕ',
    ability: 'ПОДЧИНЕНИЕ',
    resource: 'ВЛИЯНИЕ',
    color: '#eac577',
    art: 'veyra.webp',
    start: 'ЗАКЛЮЧИТЬ КОНТРАКТ',
    summary:
      'Метки поражают две цели на расстоянии. Береги здоровье и подчиняй ближайших демонов, чтобы открыть путь сквозь толпу.',
    stats: { maxHp: 115, speed: 220, damage: 36, range: 320, rate: 0.75, magnet: 135 },
    attack: { formExtraTargets: 1, formDamage: 1.4, controlSlow: 0.85 },
  },
} satisfies Record<GameCharacter, Character>

export type DemonType = 'imp' | 'runner' | 'brute' | 'spitter'

// In the order of an encounter's weights.
export const ENEMIES: {
  type: DemonType
  hp: number
  speed: number
  damage: number
  r: number
  xp: number
}[] = [
  { type: 'imp', hp: 32, speed: 84, damage: 10, r: 16, xp: 6 },
  { type: 'runner', hp: 34, speed: 190, damage: 9, r: 13, xp: 8 },
  { type: 'brute', hp: 145, speed: 65, damage: 19, r: 24, xp: 22 },
  { type: 'spitter', hp: 80, speed: 60, damage: 13, r: 17, xp: 16 },
]

export interface Encounter {
  /** Spawns per second. */
  rate: number
  /** Multiplies the demon type's value. */
  hp: number
  speed: number
  damage: number
  /** The probability of each type in `ENEMIES`. */
  weights: number[]
}

interface Keyframe extends Encounter {
  time: number
}

/**
 * Kept under its own name because it has two more uses: `encounterAt` returns it when no later
 * keyframe exists, and `endlessEncounter` scales from it.
 */
const lastEncounter: Keyframe = {
  time: RUN_SECONDS,
  rate: 6,
  hp: 2.3,
  speed: 1.26,
  damage: 1.5,
  weights: [0.2, 0.3, 0.25, 0.25],
}

/**
 * Must stay sorted by time and begin at 0, because `encounterAt` takes the first later keyframe
 * and the one before it as a segment. The weights of each row add up to 1 and follow the order of
 * `ENEMIES`.
 */
export const ENCOUNTERS: Keyframe[] = [
  { time: 0, rate: 1.3, hp: 1, speed: 1, damage: 1, weights: [1, 0, 0, 0] },
  { time: 25, rate: 1.8, hp: 1.08, speed: 1.03, damage: 1, weights: [0.65, 0.3, 0.05, 0] },
  { time: 60, rate: 2.5, hp: 1.25, speed: 1.08, damage: 1.05, weights: [0.5, 0.25, 0.15, 0.1] },
  { time: 120, rate: 3.2, hp: 1.45, speed: 1.15, damage: 1.15, weights: [0.4, 0.25, 0.2, 0.15] },
  { time: 180, rate: 4.2, hp: 1.7, speed: 1.2, damage: 1.25, weights: [0.3, 0.3, 0.2, 0.2] },
  { time: 240, rate: 5.2, hp: 2, speed: 1.24, damage: 1.4, weights: [0.25, 0.3, 0.2, 0.25] },
  lastEncounter,
]

/**
 * The cooldowns `spitterRate` and `bossRate` start together with the windup, not after the attack.
 * A charging boss thus spends 1.1 + 1.05 of its 5.5 seconds on the attack and has about 3.35 left
 * for plain pursuit. Raising a windup or the charge time eats into that remainder.
 */
export const ENCOUNTER_POLICY = {
  enemyLimit: 150,
  spawnRadius: 630,
  spawnRadiusSpread: 130,
  spawnClearance: 350,
  spitterRange: 580,
  spitterRetreat: 350,
  spitterRate: 3.2,
  spitterWindup: 0.6,
  projectileSpeed: 245,
  projectileLife: 4,
  projectileRadius: 6,
  bossTime: 240,
  boss: { hp: 3200, speed: 75, damage: 32, r: 48, xp: 120 },
  bossWindup: 1.1,
  bossRate: 5.5,
  bossChargeDuration: 1.05,
  bossChargeSpeed: 5.5,
  bossSalvoCount: 10,
  bossSalvoSpeed: 190,
  bossSummonCount: 4,
  bossHealing: 25,
}

export const clamp = (value: number, minimum: number, maximum: number) =>
  Math.max(minimum, Math.min(maximum, value))

/** The spawn rate, strength and types of demons at this time of a run. */
export function encounterAt(time: number, mode: GameMode = 'survival'): Encounter {
  // Exactly at `RUN_SECONDS` the keyframes still answer; the endless formula gives the same values
  // there, so difficulty does not jump at the change.
  if (mode === 'endless' && time > RUN_SECONDS) return endlessEncounter(time)
  const bounded = clamp(time, 0, RUN_SECONDS)
  // Finds the end of the current segment. At second 90 this is the keyframe of 120, so the segment
  // starts at 60.
  const next = ENCOUNTERS.findIndex((keyframe) => keyframe.time > bounded)
  const start = ENCOUNTERS[next - 1]
  const end = ENCOUNTERS[next]
  // From `RUN_SECONDS` on no keyframe is later, `next` is -1 and both lookups are undefined.
  // Survival therefore stays at the last encounter while the boss is still alive.
  if (!start || !end) return lastEncounter
  // The share of the segment that has passed, from 0 up to but not including 1. At second 90 it is
  // 30 / 60 = 0.5, which gives a rate of 2.5 + 0.7 × 0.5 = 2.85. Weights are not blended: they
  // switch when a keyframe is reached.
  const progress = (bounded - start.time) / (end.time - start.time)
  return {
    rate: start.rate + (end.rate - start.rate) * progress,
    hp: start.hp + (end.hp - start.hp) * progress,
    speed: start.speed + (end.speed - start.speed) * progress,
    damage: start.damage + (end.damage - start.damage) * progress,
    weights: start.weights,
  }
}

/**
 * Extends the last keyframe without an end. One wave in, at second 390, the rate is 6.6, damage
 * 1.725 and health about 3.41. Only speed has a ceiling, which it reaches after (1.7 - 1.26) /
 * 0.04 = 11 waves.
 */
function endlessEncounter(time: number): Encounter {
  // Fractional on purpose of the formula: half a wave already adds half the growth, so strength
  // rises smoothly instead of in steps.
  const waves = (time - RUN_SECONDS) / ENDLESS.waveSeconds
  return {
    rate: lastEncounter.rate * (1 + waves * ENDLESS.rateGrowth),
    hp: lastEncounter.hp * pow(1 + waves * ENDLESS.healthGrowth, ENDLESS.healthCurve),
    speed: Math.min(ENDLESS.speedLimit, lastEncounter.speed + waves * ENDLESS.speedGrowth),
    damage: lastEncounter.damage * (1 + waves * ENDLESS.damageGrowth),
    weights: lastEncounter.weights,
  }
}
