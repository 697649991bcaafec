/*
 * Runs down the player's clocks, then turns the input into a movement, which a running dash
 * replaces, and keeps the position inside the world. Facing is set after that replacement, so it
 * follows the dash.
 */
import { COMBAT, clamp, WORLD } from './balance'
import { burst } from './damage'
import { atan2, hypot } from './math'
import type { GameState, Point } from './state'

/** Advances the player's timers and position. Returns the movement: the input, or the dash. */
export function movePlayer(game: GameState, input: Partial<Point>, dt: number): Point {
  const { p } = game
  p.invul = Math.max(0, p.invul - dt)
  p.dashCd = Math.max(0, p.dashCd - dt)
  p.form = Math.max(0, p.form - dt)
  p.afterimageTime = Math.max(0, p.afterimageTime - dt)
  game.shake = Math.max(0, game.shake - dt * 30)
  game.hitFlash = Math.max(0, game.hitFlash - dt * 3)
  p.hp = Math.min(p.maxHp, p.hp + p.regen * dt)

  const movement = { x: input.x || 0, y: input.y || 0 }
  const length = hypot(movement.x, movement.y)
  // Only longer input is cut to 1, as (3, 4) to (0.6, 0.8). Shorter input keeps its lower speed.
  if (length > 1) {
    movement.x /= length
    movement.y /= length
  }
  p.moving = length > 0.1
  const speed = p.speed * (p.form > 0 ? COMBAT.formSpeed : 1)

  if (p.dash > 0) {
    p.dash -= dt
    movement.x = p.dx * COMBAT.dashSpeed
    movement.y = p.dy * COMBAT.dashSpeed
    // Draws from the run's own sequence, so even this visual effect shifts the later random
    // numbers.
    if (game.random() < 0.6) burst(game, p, '#a7e7de', 1, 12)
  }
  if (Math.abs(movement.x) > 0.08) p.face = movement.x < 0 ? -1 : 1
  // Tests the input, not the dash: a dash without input leaves the angle as it was.
  if (length > 0.08) p.angle = atan2(movement.y, movement.x)
  p.x = clamp(p.x + movement.x * speed * dt, 45, WORLD.w - 45)
  p.y = clamp(p.y + movement.y * speed * dt, 45, WORLD.h - 45)
  return movement
}
