/*
 * Moves each enemy by one step and lets it act. `moveEnemies` sorts the enemies into a grid, then
 * sends allies to `actAsAlly` and hostile ones through `approach`. There a single mutable
 * `heading` passes through the boss or spitter behaviour and the separation from neighbours before
 * it becomes movement, so the order of these calls matters. Touching the player ends in dash
 * damage or in a hit that is returned to the caller, not applied here.
 */
import { actAsAlly } from './allies'
import { BOSSES, type BossSkill, CHARACTERS, clamp, ENCOUNTER_POLICY, WORLD } from './balance'
import { damageEnemy, formBonus } from './damage'
import { cos, hypot, sin } from './math'
import { hasRoom, spawn } from './spawning'
import type { Boss, Demon, Enemy, GameState, Point } from './state'

/**
 * Must be at least the distance at which two demons push each other, as only adjacent cells are
 * searched. Two brutes of radius 24 push below 48 × 0.85 = 40.8 units.
 */
const cellSize = 64

/** Enemies by grid cell, so that they only push their neighbours. */
type Grid = Map<number, Enemy[]>
/**
 * Packs both indices into one number. Keys stay distinct while rows are fewer than 4096; a world
 * 1800 units high has about 29.
 */
const cell = (column: number, row: number) => column * 4096 + row

function gridOf(enemies: Enemy[]): Grid {
  const grid: Grid = new Map()
  for (const enemy of enemies) {
    const key = cell(Math.floor(enemy.x / cellSize), Math.floor(enemy.y / cellSize))
    const neighbours = grid.get(key)
    if (neighbours) neighbours.push(enemy)
    else grid.set(key, [enemy])
  }
  return grid
}

/** Moves all enemies, and returns the strongest hit among those that touch the player. */
export function moveEnemies(game: GameState, movement: Point, dt: number): number {
  const { p } = game
  // Built once, before anything moves. Enemies keep their cell for the whole step even after
  // moving, and those summoned during the loop are missing from it until the next step.
  const grid = gridOf(game.enemies)
  let incoming = 0
  // Enemies that a boss summons during this loop act in the same step.
  for (const enemy of game.enemies) {
    if (enemy.hp <= 0) continue
    enemy.hit = Math.max(0, enemy.hit - dt)
    enemy.special -= dt
    if (enemy.controlled > 0) {
      actAsAlly(game, enemy, dt)
      continue
    }
    const length = approach(game, enemy, movement, grid, dt)
    // The length was measured before this step's movement. A demon of radius 16 touches below 34
    // units.
    if (length >= enemy.r + 18) continue
    if (p.dash > 0) hitWithDash(game, enemy)
    else if (p.invul <= 0) incoming = Math.max(incoming, enemy.damage)
  }
  return incoming
}

function hitWithDash(game: GameState, enemy: Enemy): void {
  // The immunity of 0.35 seconds is longer than a dash of 0.2, so one dash hurts an enemy once,
  // however many steps they overlap.
  if (enemy.dashImmune > game.time) return
  damageEnemy(game, enemy, game.p.dashDamage * formBonus(game))
  enemy.dashImmune = game.time + 0.35
}

/** Moves a hostile demon. Returns its previous distance from the player. */
function approach(game: GameState, enemy: Enemy, movement: Point, grid: Grid, dt: number): number {
  const { p } = game
  const dx = p.x - enemy.x
  const dy = p.y - enemy.y
  // An enemy exactly on the player would divide by zero; with 1 instead, its heading is simply
  // zero.
  const length = hypot(dx, dy) || 1
  const heading = { x: dx / length, y: dy / length }
  if (enemy.type === 'boss') actAsBoss(game, enemy, heading, movement, dt)
  if (enemy.type === 'spitter') actAsSpitter(game, enemy, heading, length, dt)
  // A boss that is winding up or charging is not pushed by the crowd, so it stands still and then
  // keeps its line.
  const rooted = enemy.type === 'boss' && (enemy.windup > 0 || enemy.charge > 0)
  if (!rooted) separateEnemies(enemy, heading, grid)

  const commanded = game.character === 'veyra' && p.form > 0
  const slow = commanded ? CHARACTERS.veyra.attack.controlSlow : 1
  // The heading is not normalised again, since its length carries meaning: 5.5 for a charge, 0.5
  // for a retreat, or more and less through the crowd's push. The clamp keeps enemies 20 units
  // inside the world.
  enemy.x = clamp(enemy.x + heading.x * enemy.speed * dt * slow, 20, WORLD.w - 20)
  enemy.y = clamp(enemy.y + heading.y * enemy.speed * dt * slow, 20, WORLD.h - 20)
  enemy.face = dx < 0 ? -1 : 1
  return length
}

function separateEnemies(enemy: Enemy, heading: Point, grid: Grid): void {
  const column = Math.floor(enemy.x / cellSize)
  const row = Math.floor(enemy.y / cellSize)
  for (let a = -1; a <= 1; a++) {
    for (let b = -1; b <= 1; b++) {
      for (const other of grid.get(cell(column + a, row + b)) ?? []) {
        if (other === enemy) continue
        const dx = enemy.x - other.x
        const dy = enemy.y - other.y
        const reach = (enemy.r + other.r) * 0.85
        // Avoids most square roots: a distance is at least as long as either side.
        if (Math.abs(dx) >= reach || Math.abs(dy) >= reach) continue
        const length = hypot(dx, dy)
        // Two enemies on the same spot have no direction to part in, and dividing by their
        // distance would give NaN.
        if (length === 0 || length >= reach) continue
        // The push grows as they get closer. Two imps have a reach of 27.2; at 13.6 apart each is
        // pushed by 0.5 × 1.8 = 0.9, nearly as strong as its pursuit of 1.
        heading.x += (dx / length) * (1 - length / reach) * 1.8
        heading.y += (dy / length) * (1 - length / reach) * 1.8
      }
    }
  }
}

function actAsSpitter(
  game: GameState,
  spitter: Demon,
  heading: Point,
  length: number,
  dt: number,
): void {
  if (spitter.windup > 0) {
    spitter.windup -= dt
    if (spitter.windup <= 0) shoot(game, spitter, spitter.aim, ENCOUNTER_POLICY.projectileSpeed)
  } else if (length < ENCOUNTER_POLICY.spitterRange && spitter.special <= 0) {
    spitter.special = ENCOUNTER_POLICY.spitterRate
    spitter.windup = ENCOUNTER_POLICY.spitterWindup
    // Copied, because `heading` is changed below and by the separation. The aim stays fixed during
    // the windup, which gives the player 0.6 seconds to step aside.
    spitter.aim = { ...heading }
  }
  if (length < ENCOUNTER_POLICY.spitterRetreat) {
    heading.x *= -0.5
    heading.y *= -0.5
  }
}

function shoot(game: GameState, { id, x, y, damage }: Enemy, aim: Point, speed: number): void {
  const { projectileLife: life, projectileRadius: r } = ENCOUNTER_POLICY
  const [vx, vy] = [aim.x * speed, aim.y * speed]
  game.projectiles.push({ ownerId: id, x, y, vx, vy, life, r, damage })
}

function actAsBoss(game: GameState, boss: Boss, heading: Point, movement: Point, dt: number): void {
  // A new attack needs all three timers to have run out. The windup it starts already loses this
  // step's time below.
  if (boss.special <= 0 && boss.windup <= 0 && boss.charge <= 0) windUp(game, boss, movement)
  if (boss.windup > 0) {
    boss.windup -= dt
    heading.x = 0
    heading.y = 0
    if (boss.windup <= 0) {
      const skills = BOSSES.find(({ id }) => id === boss.bossId)?.skills ?? []
      // The skills all fire in the step in which the windup ends, in their listed order. A charge
      // begun here already moves the boss in the same step through the block below.
      for (const skill of skills) bossSkills[skill](game, boss)
    }
  }
  if (boss.charge > 0) {
    boss.charge -= dt
    heading.x = boss.cdx * ENCOUNTER_POLICY.bossChargeSpeed
    heading.y = boss.cdy * ENCOUNTER_POLICY.bossChargeSpeed
  }
}

/** The boss aims at the player's predicted position. */
function windUp(game: GameState, boss: Boss, movement: Point): void {
  const { p } = game
  boss.windup = ENCOUNTER_POLICY.bossWindup
  boss.special = ENCOUNTER_POLICY.bossRate
  // Scales down only movement longer than 1. A player who stands still gives zero and is targeted
  // where they are; at full movement and speed 225 the target lies 157.5 units ahead.
  const motion = Math.max(1, hypot(movement.x, movement.y))
  boss.target = {
    x: clamp(p.x + (movement.x / motion) * p.speed * 0.7, 45, WORLD.w - 45),
    y: clamp(p.y + (movement.y / motion) * p.speed * 0.7, 45, WORLD.h - 45),
  }
  game.emit({ type: 'bossWarn' })
}

const bossSkills: Record<BossSkill, (game: GameState, boss: Boss) => void> = {
  // Heads for the target chosen at the start of the windup, not for the player's present position.
  // The direction is then frozen for the whole charge.
  charge(game, boss) {
    const dx = boss.target.x - boss.x
    const dy = boss.target.y - boss.y
    const length = hypot(dx, dy) || 1
    boss.charge = ENCOUNTER_POLICY.bossChargeDuration
    boss.cdx = dx / length
    boss.cdy = dy / length
    game.emit({ type: 'bossCharge' })
  },
  salvo(game, boss) {
    // Spreads the shots evenly over a full circle, 36 degrees apart, without aiming at the player.
    const count = ENCOUNTER_POLICY.bossSalvoCount
    for (let i = 0; i < count; i++) {
      const angle = (Math.PI * 2 * i) / count
      shoot(game, boss, { x: cos(angle), y: sin(angle) }, ENCOUNTER_POLICY.bossSalvoSpeed)
    }
  },
  summon(game) {
    for (let i = 0; i < ENCOUNTER_POLICY.bossSummonCount; i++) {
      // Room is checked again before each spawn, so a nearly full field gets fewer runners than
      // the count.
      if (hasRoom(game)) spawn(game, 'runner')
    }
  },
}
