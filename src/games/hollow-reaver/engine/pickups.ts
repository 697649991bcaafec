/*
 * Pulls pickups in, applies their value and marks them dead, then filters the list once after the
 * loop, so that it never changes while it is walked.
 */
import { COMBAT } from './balance'
import { charge } from './damage'
import { hypot } from './math'
import type { GameState, Pickup } from './state'

/** Attracts pickups to the player, and collects those that have arrived. */
export function collectPickups(game: GameState, dt: number): void {
  const { p } = game
  for (const pickup of game.pickups) {
    const dx = p.x - pickup.x
    const dy = p.y - pickup.y
    // A pickup exactly under the player would divide 0 by 0. The substitute 1 is still below 22,
    // so it is collected.
    const length = hypot(dx, dy) || 1
    // Once attracted, a pickup keeps following even if the player outruns the magnet.
    if (pickup.attracted || length < p.magnet + pickup.r) {
      pickup.attracted = true
      const step = Math.min(length, 450 * dt)
      pickup.x += (dx / length) * step
      pickup.y += (dy / length) * step
    }
    // Uses the distance from before this step's move.
    if (length < 22) collect(game, pickup)
  }
  game.pickups = game.pickups.filter(({ dead }) => !dead)
}

function collect(game: GameState, pickup: Pickup): void {
  const { p } = game
  pickup.dead = true
  if (pickup.type === 'xp') {
    game.xp += pickup.value
  } else {
    p.hp = Math.min(p.maxHp, p.hp + COMBAT.bloodHealing)
    if (p.form <= 0) charge(game, pickup.value)
  }
  game.emit({ type: 'pickup', kind: pickup.type })
}
