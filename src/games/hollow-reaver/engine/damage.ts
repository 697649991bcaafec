/*
 * Applies damage in both directions and settles what follows from it. Hits on enemies go through
 * `damageEnemy`, which hands a fatal one to `reward` for score, charge and pickups; hits on the
 * player go through `hurt`, which may end the run or strike back through `retaliate` and so return
 * to `damageEnemy`. Dead enemies are not removed here: they keep their place in the list with no
 * health left until `Game.update` filters them out.
 */
import { COMBAT, ENCOUNTER_POLICY, SCORE } from './balance'
import { atan2, cos, hypot, sin } from './math'
import type { Enemy, GameState, Pickup, Point } from './state'

/**
 * Changing this limit changes replays, since a particle that finds no room draws no random
 * numbers.
 */
const particleLimit = 220
const pickupLimit = 320
const mergedPickups = 60

export const distance = (a: Point, b: Point) => hypot(a.x - b.x, a.y - b.y)

/** Alive and no ally of the player. */
export const isHostile = (enemy: Enemy) => enemy.hp > 0 && !enemy.controlled

/** The damage multiplier of an active form. */
export const formBonus = ({ p }: GameState) => 1 + (p.form > 0 ? p.formDamage : 0)

/**
 * Adds flying particles, up to the limit. They look like decoration, but each one draws four numbers from the run's
 * generator, so their number and lifetime are part of the replay.
 */
export function burst(
  game: GameState,
  { x, y }: Point,
  color: string,
  count: number,
  speed: number,
): void {
  const { particles, random } = game
  // With 219 particles alive a burst of 3 adds just one. At the limit the count is 0 and the loop
  // does not run.
  const added = Math.min(count, particleLimit - particles.length)
  for (let i = 0; i < added; i++) {
    const angle = random() * Math.PI * 2
    const pace = speed * (0.3 + random() * 0.7)
    const life = 0.25 + random() * 0.3
    const size = 2 + random() * 3
    particles.push({ x, y, vx: cos(angle) * pace, vy: sin(angle) * pace, color, life, size })
  }
}

export function damageEnemy(game: GameState, enemy: Enemy, amount: number): void {
  // A dead enemy can still be in the list during this step. Leaving here keeps it from being
  // rewarded twice and from drawing random numbers.
  if (enemy.hp <= 0) return
  const { p } = game
  const isBoss = enemy.type === 'boss'
  // The number is drawn even when the critical chance is 0, so every hit on a living enemy uses up
  // the same draw.
  const critical = game.random() < p.criticalChance ? p.criticalMultiplier : 1
  enemy.hp -= amount * critical
  enemy.hit = 0.14
  // Other enemies are knocked 8 units straight away from the player; a boss holds its ground,
  // which also keeps its charge on course.
  if (!isBoss) {
    const away = atan2(enemy.y - p.y, enemy.x - p.x)
    enemy.x += cos(away) * 8
    enemy.y += sin(away) * 8
  }
  burst(game, enemy, isBoss ? '#ffac56' : '#ffa16a', 3, 90)
  if (enemy.hp <= 0) reward(game, enemy)
}

/** Score, experience and pickups for a kill. */
function reward(game: GameState, enemy: Enemy): void {
  const { p } = game
  game.kills += 1
  game.killScore += SCORE.enemies[enemy.type]
  if (enemy.type === 'boss') game.killScore += enemy.wave * SCORE.bossWave
  // Kills during a form give no direct charge, though blood can still drop.
  if (p.form <= 0) charge(game, COMBAT.killCharge)
  drop(game, 'xp', enemy, 6, enemy.xp)
  // Drawn before the type is looked at, so a brute, which drops blood in any case, uses the same
  // number of draws as other enemies.
  const dropsBlood = game.random() < COMBAT.bloodDropChance
  if (dropsBlood || enemy.type === 'brute') {
    const value = enemy.type === 'brute' ? COMBAT.bruteDropCharge : COMBAT.bloodDropCharge
    drop(game, 'blood', { x: enemy.x + 9, y: enemy.y - 8 }, 7, value)
  }
  if (enemy.type === 'boss') {
    game.bossKilled = true
    game.bossesKilled += 1
    p.hp = Math.min(p.maxHp, p.hp + ENCOUNTER_POLICY.bossHealing)
    game.emit({ type: 'bossDead' })
    burst(game, enemy, '#ff632e', 80, 270)
  } else {
    game.emit({ type: 'kill' })
  }
  // Checked after all drops of this kill, so the list can briefly exceed the limit. From 320
  // pickups a brute makes 322, and merging leaves 322 - 60 + 1 = 263.
  if (game.pickups.length > pickupLimit) mergeOldestPickups(game)
}

export function charge({ p }: GameState, amount: number): void {
  p.blood = Math.min(COMBAT.bloodCapacity, p.blood + amount * p.bloodGain)
}

function drop(
  game: GameState,
  type: Pickup['type'],
  { x, y }: Point,
  r: number,
  value: number,
): void {
  game.pickups.push({ type, x, y, r, value, attracted: false, dead: false })
}

/** Merges the oldest pickups into one that has all their experience; their blood is lost. */
function mergeOldestPickups(game: GameState): void {
  const oldest = game.pickups.splice(0, mergedPickups)
  const [first] = oldest
  if (!first) return
  const experience = oldest.filter(({ type }) => type === 'xp')
  const value = experience.reduce((sum, pickup) => sum + pickup.value, 0)
  drop(game, 'xp', first, 10, value)
}

/**
 * Starts a short invulnerability with each hit taken, so `Game.update` passes in only the
 * strongest hit of a step. Armor is a fraction: 0.25 turns a hit of 20 into 15.
 */
export function hurt(game: GameState, amount: number): void {
  const { p } = game
  if (p.invul > 0 || game.state !== 'playing') return
  p.hp = Math.max(0, p.hp - amount * (1 - p.armor))
  p.invul = COMBAT.hurtInvulnerability
  game.hitFlash = 0.6
  game.shake = 6
  game.emit({ type: 'hurt' })
  // Health is cut off at 0 above, so the exact comparison catches every fatal hit. Thorns do not
  // answer a fatal one.
  if (p.hp === 0) game.end(false)
  else if (p.thorns > 0) retaliate(game)
}

function retaliate(game: GameState): void {
  const { p } = game
  const r = COMBAT.thornsRadius
  game.slashes.push({ kind: 'retaliation', x: p.x, y: p.y, r, life: 0.3, max: 0.3 })
  for (const enemy of game.enemies) {
    // Measured to the enemy's edge: with a radius of 16 it is struck up to 161 units away. Allies
    // are spared.
    if (isHostile(enemy) && distance(enemy, p) <= r + enemy.r) {
      damageEnemy(game, enemy, p.damage * p.thorns * formBonus(game))
    }
  }
}
