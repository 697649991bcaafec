import { damageEnemy, distance, isHostile } from './damage'
import type { GameState, Projectile } from './state'

/** Moves all shots, and returns the strongest one that hits the player. */
export function flyProjectiles(game: GameState, dt: number): number {
  const { p } = game
  let incoming = 0
  for (const shot of game.projectiles) {
    shot.x += shot.vx * dt
    shot.y += shot.vy * dt
    shot.life -= dt
    if (shot.friendly) {
      cut(game, shot)
    } else if (distance(shot, p) < 18 + shot.r) {
      if (p.invul <= 0) incoming = Math.max(incoming, shot.damage)
      shot.life = 0
    }
  }
  return incoming
}

/** A knife disappears at the first demon that it hits. */
function cut(game: GameState, knife: Projectile): void {
  if (knife.life <= 0) return
  const met = game.enemies.find(
    (enemy) => isHostile(enemy) && distance(knife, enemy) < enemy.r + knife.r,
  )
  if (!met) return
  damageEnemy(game, met, knife.damage)
  knife.life = 0
  game.emit({ type: 'hit', hits: 1, kind: 'knife' })
}
