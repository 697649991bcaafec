/*
 * Turns nearby demons into temporary allies and moves them. `convertDemons` starts a timer on each
 * chosen demon, and `actAsAlly` counts it down step by step while the ally chases a target or
 * follows the player. When the timer runs out, the ally is removed.
 */
import { findNearest } from './attacks'
import { COMBAT, clamp, WORLD } from './balance'
import { burst, damageEnemy, distance, formBonus, isHostile } from './damage'
import { hypot } from './math'
import type { Enemy, GameState } from './state'

/** The nearest demons fight for the player while the form lasts. */
export function convertDemons(game: GameState): void {
  const { p } = game
  const { x, y } = p
  const converted = game.enemies
    .filter((enemy) => enemy.type !== 'boss' && isHostile(enemy))
    .filter((enemy) => distance(enemy, p) <= COMBAT.controlRadius)
    .sort((a, b) => distance(a, p) - distance(b, p))
    .slice(0, p.controlMax)
  for (const demon of converted) {
    demon.controlled = p.formDuration
    demon.windup = 0
    demon.allyClock = 0
    demon.hit = 0.3
    const life = 0.45
    game.slashes.push({ kind: 'control', x, y, tx: demon.x, ty: demon.y, r: 35, life, max: life })
  }
  // Shots already in the air would still hurt the player, so those of the converted demons
  // disappear at any distance, and other hostile ones disappear within the control radius.
  const owners = new Set(converted.map(({ id }) => id))
  game.projectiles = game.projectiles.filter(
    (shot) =>
      shot.friendly || (!owners.has(shot.ownerId) && distance(shot, p) > COMBAT.controlRadius),
  )
  game.emit({ type: 'control', count: converted.length })
}

/** An ally attacks the nearest hostile demon, or stays close to the player. */
export function actAsAlly(game: GameState, ally: Enemy, dt: number): void {
  const { p } = game
  ally.controlled -= dt
  ally.allyClock -= dt
  const target = findNearest(game, ally, 700)
  const goal = target ?? p
  const dx = goal.x - ally.x
  const dy = goal.y - ally.y
  // The fallback of 1 avoids dividing by zero when the ally stands exactly on its goal.
  const length = hypot(dx, dy) || 1
  // An ally stops 8 units from touching its target but strikes from up to 24, so one that has
  // stopped is within reach. With radii 20 and 15 it walks until 43 and hits below 59.
  if (length > (target ? ally.r + target.r + 8 : 75)) {
    const pace = COMBAT.allySpeed
    ally.x = clamp(ally.x + (dx / length) * ally.speed * pace * dt, 25, WORLD.w - 25)
    ally.y = clamp(ally.y + (dy / length) * ally.speed * pace * dt, 25, WORLD.h - 25)
  }
  ally.face = dx < 0 ? -1 : 1
  if (target && length < ally.r + target.r + 24 && ally.allyClock <= 0) {
    ally.allyClock = COMBAT.allyRate
    damageEnemy(game, target, p.damage * COMBAT.allyPower * p.allyDamage * formBonus(game))
    burst(game, target, '#eed79d', 4, 75)
  }
  if (ally.controlled <= 0) {
    // Removed without a kill, score or pickup.
    ally.hp = 0
    burst(game, ally, '#e9c578', 12, 100)
  }
}
