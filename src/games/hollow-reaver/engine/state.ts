import type { GameCharacter } from '@/shared/contracts/games.contract'
import {
  type BossId,
  type DemonType,
  ENCOUNTER_POLICY,
  ENDLESS,
  type GameMode,
  type PlayerStats,
  PROGRESSION,
  SCORE,
  WORLD,
} from './balance'
import type { Random } from './random'
import { deriveStats, type Ranks, type UpgradeView } from './upgrades'

export type Phase = 'menu' | 'playing' | 'paused' | 'upgrade' | 'won' | 'lost'

export interface Point {
  x: number
  y: number
}

export interface Player extends PlayerStats, Point {
  hp: number
  /** The charge of the form, up to 100. */
  blood: number
  /** Seconds left of the form, which is active while this is above 0. */
  form: number
  /** Seconds left of the current dash. */
  dash: number
  dashCd: number
  invul: number
  /** −1 when facing left. */
  face: number
  angle: number
  /** The direction of the latest dash. */
  dx: number
  dy: number
  moving: boolean
  /** Seconds left in which the next attack is stronger. */
  afterimageTime: number
}

interface Foe extends Point {
  /** Unique within the run. */
  id: number
  hp: number
  maxHp: number
  speed: number
  damage: number
  r: number
  xp: number
  face: number
  /** Seconds left of the flash after a hit. */
  hit: number
  /** Seconds until the next special action. */
  special: number
  /** Seconds left of aiming. */
  windup: number
  /** The run time until which dashes do no more damage. */
  dashImmune: number
  /** Seconds left as the player's ally. */
  controlled: number
  /** Seconds until an ally's next attack. */
  allyClock: number
}

export interface Demon extends Foe {
  type: DemonType
  /** A spitter's direction while it aims. */
  aim: Point
}

export interface Boss extends Foe {
  type: 'boss'
  bossId: BossId
  name: string
  wave: number
  color: string
  /** Seconds left of the charge, and its direction. */
  charge: number
  cdx: number
  cdy: number
  /** The point aimed at. */
  target: Point
}

export type Enemy = Demon | Boss

export interface Pickup extends Point {
  type: 'xp' | 'blood'
  r: number
  /** Experience or charge. */
  value: number
  attracted: boolean
  /** Collected in this step. */
  dead: boolean
}

interface Flight extends Point {
  vx: number
  vy: number
  life: number
  r: number
  damage: number
}

export type Projectile =
  (Flight & { friendly: true; ownerId?: never }) | (Flight & { friendly?: never; ownerId: number })

interface Trace extends Point {
  r: number
  life: number
  /** The initial lifetime. */
  max: number
}

/** The visual effect of an attack: a sweep has no kind. */
export type Slash =
  | (Trace & { kind?: never; targeted: boolean; angle: number; arc: number; form: boolean })
  | (Trace & { kind: 'spear'; targeted: boolean; angle: number; form: boolean })
  | (Trace & { kind: 'control'; tx: number; ty: number })
  | (Trace & { kind: 'retaliation' })

interface Particle extends Point {
  vx: number
  vy: number
  color: string
  life: number
  size: number
}

export type GameEvent =
  | { type: 'start' | 'pause' | 'resume' | 'dash' | 'transform' | 'kill' | 'level' | 'hurt' }
  | { type: 'bossWarn' | 'bossCharge' | 'bossDead' | 'win' | 'lose' }
  | { type: 'control'; count: number }
  | { type: 'hit'; hits: number; kind?: 'knife' }
  | { type: 'swing'; hits?: 0 }
  | { type: 'pickup'; kind: Pickup['type'] }
  | { type: 'upgrade'; id?: string }
  | { type: 'boss'; name: string; wave: number }

/** The complete state of a run, with its initial values. Replay tests hash it together with its field names. */
export class GameState {
  /** The run's only source of random numbers. */
  readonly random: Random
  character: GameCharacter
  mode: GameMode
  state: Phase = 'menu'
  /** The sum of all steps, in seconds. */
  time = 0
  kills = 0
  killScore = 0
  bossesKilled = 0
  bossWave = 0
  nextBossAt: number
  level = 1
  xp = 0
  nextXp = PROGRESSION.firstXp
  rerolls = PROGRESSION.rerolls
  enemies: Enemy[] = []
  pickups: Pickup[] = []
  particles: Particle[] = []
  projectiles: Projectile[] = []
  slashes: Slash[] = []
  events: GameEvent[] = []
  upgrades: Ranks = {}
  offers: UpgradeView[] = []
  spawnClock = 0.4
  attackClock = 0.15
  knifeClock = 0
  bossSpawned = false
  bossKilled = false
  shake = 0
  hitFlash = 0
  p: Player
  nextId = 1

  constructor(random: Random, character: GameCharacter, mode: GameMode) {
    this.random = random
    this.character = character
    this.mode = mode
    this.nextBossAt = mode === 'endless' ? ENDLESS.firstBossTime : ENCOUNTER_POLICY.bossTime
    this.p = newPlayer(character)
  }

  get score(): number {
    return Math.floor(this.time) * SCORE.second + this.killScore
  }

  emit(event: GameEvent): void {
    this.events.push(event)
  }

  /** Ends the run, once. */
  end(win: boolean): void {
    if (this.state === 'won' || this.state === 'lost') return
    this.state = win ? 'won' : 'lost'
    this.emit({ type: win ? 'win' : 'lose' })
  }
}

function newPlayer(character: GameCharacter): Player {
  const stats = deriveStats(character, {})
  return {
    ...stats,
    x: WORLD.w / 2,
    y: WORLD.h / 2,
    hp: stats.maxHp,
    blood: 0,
    form: 0,
    dash: 0,
    dashCd: 0,
    invul: 0,
    face: 1,
    angle: 0,
    dx: 1,
    dy: 0,
    moving: false,
    afterimageTime: 0,
  }
}
