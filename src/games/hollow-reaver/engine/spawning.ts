/*
 * Adds enemies to the run: one function counts down to the next demon and checks whether a boss is
 * due, the others choose a type and a place, build the enemy and push it to the list. A demon's
 * health, speed and damage are scaled by the encounter at the current run time. Types, demon
 * positions and the choice of boss use the run's random numbers, so the number and order of draws
 * must stay the same for replays to match.
 */
import {
  BOSSES,
  clamp,
  type DemonType,
  ENCOUNTER_POLICY,
  ENDLESS,
  ENEMIES,
  type Encounter,
  encounterAt,
  RUN_SECONDS,
  WORLD,
} from './balance'
import { distance } from './damage'
import { cos, sin } from './math'
import type { Random } from './random'
import type { Boss, Demon, GameState, Point } from './state'

/** Spawns demons and bosses on schedule. */
export function spawnDue(game: GameState, dt: number): void {
  const endless = game.mode === 'endless'
  game.spawnClock -= dt
  const { rate } = encounterAt(game.time, game.mode)
  // A normal run keeps spawning after RUN_SECONDS until its boss has been killed.
  const isSpawning = endless || game.time < RUN_SECONDS || !game.bossKilled
  if (isSpawning && game.spawnClock <= 0) {
    // When the field is full, this demon is skipped, not postponed: the clock is wound up either
    // way.
    if (hasRoom(game)) spawn(game)
    // Adding keeps the overshoot: at a rate of 2, a clock of -0.01 becomes 0.49. A step spawns one
    // scheduled demon at most.
    game.spawnClock += 1 / rate
  }
  const bossDue = game.time >= game.nextBossAt && (endless || !game.bossSpawned)
  // While too many bosses live, `nextBossAt` stays in the past, so the next one comes as soon as
  // there is room for it.
  if (bossDue && livingBosses(game) < ENDLESS.maxBosses) spawnBoss(game)
}

export const hasRoom = ({ enemies }: GameState) => enemies.length < ENCOUNTER_POLICY.enemyLimit

/**
 * A boss without health doesn't count, even if it is still in the list.
 */
const livingBosses = ({ enemies }: GameState) =>
  enemies.filter(({ type, hp }) => type === 'boss' && hp > 0).length

/** Spawns a demon of this type, or of a random one of the current encounter. */
export function spawn(game: GameState, requestedType?: DemonType): Demon {
  const { random } = game
  const encounter = encounterAt(game.time, game.mode)
  // A requested type takes one draw fewer, which shifts all later random numbers.
  const type = requestedType ?? drawType(encounter, random)
  const kind = ENEMIES.find((entry) => entry.type === type)
  if (!kind) throw new TypeError(`Неизвестный демон: ${type}`)
  const place = findSpawnPosition(game)
  const hp = kind.hp * encounter.hp
  const demon: Demon = {
    // Starting the object with a spread would make its fields twice as slow to read.
    type,
    aim: { x: 0, y: 0 },
    ...initialEnemyState(game, place, hp),
    speed: kind.speed * encounter.speed,
    damage: kind.damage * encounter.damage,
    r: kind.r,
    xp: kind.xp,
    face: 1,
    // Must draw the last random number.
    special: ENCOUNTER_POLICY.spitterRate * random(),
  }
  game.enemies.push(demon)
  return demon
}

function drawType({ weights }: Encounter, random: Random): DemonType {
  // Weights pair with ENEMIES by index. With [0.65, 0.3, 0.05, 0], a roll of 0.7 falls to 0.05 and
  // then to -0.25, which picks the second type. As 0 is not below 0, a type of weight 0 is never
  // picked.
  let roll = random()
  for (const [index, { type }] of ENEMIES.entries()) {
    roll -= weights[index] ?? 0
    if (roll < 0) return type
  }
  throw new RangeError('Некорректное распределение демонов')
}

/** A point on the ring around the player, on the opposite side if the world's edge would push it too close. */
function findSpawnPosition({ p, random }: GameState): Point {
  const angle = random() * Math.PI * 2
  const radius = ENCOUNTER_POLICY.spawnRadius + random() * ENCOUNTER_POLICY.spawnRadiusSpread
  const dx = cos(angle) * radius
  const dy = sin(angle) * radius
  const inside = (x: number, y: number) => ({
    x: clamp(x, 25, WORLD.w - 25),
    y: clamp(y, 25, WORLD.h - 25),
  })
  // For a player at x = 45, a dx of -300 is clamped to 25, only 20 away. The mirrored point would
  // be at 345.
  const place = inside(p.x + dx, p.y + dy)
  if (distance(place, p) >= ENCOUNTER_POLICY.spawnClearance) return place
  return inside(p.x - dx, p.y - dy)
}

/**
 * Each call uses up an id, so ids rise in the order of spawning.
 */
const initialEnemyState = (game: GameState, { x, y }: Point, hp: number) => ({
  id: game.nextId++,
  x,
  y,
  hp,
  maxHp: hp,
  hit: 0,
  windup: 0,
  dashImmune: 0,
  controlled: 0,
  allyClock: 0,
})

export function spawnBoss(game: GameState): void {
  const { p } = game
  const endless = game.mode === 'endless'
  game.bossSpawned = true
  // Must precede the growth below: the first boss is wave 1 and grows by nothing, the third of an
  // endless run by 2 * bossHealthGrowth.
  game.bossWave += 1
  // Counts from the actual spawn, so a boss that had to wait delays the following ones too.
  game.nextBossAt = game.time + ENDLESS.waveSeconds
  const kind = BOSSES[Math.floor(game.random() * BOSSES.length)]
  if (!kind) throw new RangeError('Некорректное распределение боссов')
  const growth = endless ? 1 + (game.bossWave - 1) * ENDLESS.bossHealthGrowth : 1
  const strength = endless ? encounterAt(game.time, game.mode).damage : 1
  // Away from the player, towards the middle of the world.
  const place = {
    x: clamp(p.x + (p.x > WORLD.w / 2 ? -500 : 500), 70, WORLD.w - 70),
    y: clamp(p.y + (p.y > WORLD.h / 2 ? -280 : 280), 70, WORLD.h - 70),
  }
  const base = ENCOUNTER_POLICY.boss
  const boss: Boss = {
    type: 'boss',
    bossId: kind.id,
    name: kind.name,
    color: kind.color,
    wave: game.bossWave,
    ...initialEnemyState(game, place, base.hp * kind.health * growth),
    r: base.r,
    xp: base.xp,
    speed: base.speed * kind.speed,
    damage: base.damage * kind.damage * strength,
    face: -1,
    special: ENCOUNTER_POLICY.bossWindup,
    charge: 0,
    cdx: 0,
    cdy: 0,
    target: { ...place },
  }
  game.enemies.push(boss)
  game.emit({ type: 'boss', name: boss.name, wave: boss.wave })
}
