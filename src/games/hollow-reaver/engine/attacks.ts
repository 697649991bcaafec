/*
 * Carries out the player's attacks. `attack` aims at the nearest enemy, runs the current hero's
 * own attack and handles what follows a hit; knives are thrown separately, as projectiles that
 * carry their damage with them. The hero attacks select enemies through `nearestFirst`, so limits
 * on the number of targets favour the closest, and deal damage through `strike`, which applies the
 * form and afterimage bonuses.
 */
import type { GameCharacter } from '@/shared/contracts/games.contract'
import { CHARACTERS, COMBAT } from './balance'
import { damageEnemy, distance, formBonus, isHostile } from './damage'
import { atan2, cos, hypot, pow, sin } from './math'
import type { Enemy, GameState, Point } from './state'

/** The nearest enemy in range; the first in the list if several are equally near. */
export function findNearest(game: GameState, from: Point, reach: number): Enemy | undefined {
  let nearest: Enemy | undefined
  let shortest = reach
  for (const enemy of game.enemies) {
    // Skipping the searcher itself matters for allies, which search from their own position in the
    // same list.
    if (enemy === from || !isHostile(enemy)) continue
    const length = distance(enemy, from)
    // The limit is exclusive: an enemy exactly at `reach` isn't found.
    if (length >= shortest) continue
    nearest = enemy
    shortest = length
  }
  return nearest
}

/** The enemies that pass the test, nearest first; equally near ones stay in list order. */
function nearestFirst(game: GameState, test: (enemy: Enemy) => boolean): Enemy[] {
  return game.enemies
    .filter((enemy) => isHostile(enemy) && test(enemy))
    .sort((a, b) => distance(a, game.p) - distance(b, game.p))
}

const attackDamage = (game: GameState) =>
  game.p.damage *
  (game.p.form > 0 ? CHARACTERS[game.character].attack.formDamage : 1) *
  formBonus(game)

function strike(game: GameState, enemy: Enemy, scale = 1): void {
  const afterimage = 1 + (game.p.afterimageTime > 0 ? game.p.afterimage : 0)
  damageEnemy(game, enemy, attackDamage(game) * afterimage * scale)
}

interface Swing {
  range: number
  /** Whether there was a target. */
  targeted: boolean
}

/** Each hero's attack. Returns the number of demons hit. */
const attacks: Record<GameCharacter, (game: GameState, swing: Swing) => number> = {
  torvik: sweep,
  saelis: throwSpears,
  veyra: mark,
}

/**
 * Without a target the hero keeps the previous angle and still attacks in that direction. The
 * afterimage is used up only after a hit and only once all strikes are done, so several enemies
 * struck by one attack share the bonus and a miss keeps it.
 */
export function attack(game: GameState): void {
  const { p } = game
  const range = p.range * (p.form > 0 ? COMBAT.formRange : 1)
  // Looks 70 units beyond the range so that the hero already turns towards approaching enemies.
  // With a range of 100, an enemy at 150 sets the angle, though it can be hit only if its radius
  // is large enough.
  const target = findNearest(game, p, range + 70)
  if (target) {
    p.angle = atan2(target.y - p.y, target.x - p.x)
    p.face = target.x < p.x ? -1 : 1
  }
  const hits = attacks[game.character](game, { range, targeted: target !== undefined })
  if (hits === 0) return
  p.afterimageTime = 0
  game.emit({ type: 'hit', hits })
}

/**
 * Ignores the angle: the nearest enemies all around the player are struck, up to the target limit.
 * A miss emits no event here, unlike in the other two attacks.
 */
function mark(game: GameState, { range }: Swing): number {
  const { p } = game
  const { x, y } = p
  const count = p.markTargets + (p.form > 0 ? CHARACTERS.veyra.attack.formExtraTargets : 0)
  const targets = nearestFirst(game, (enemy) => distance(enemy, p) < range + enemy.r)
  const marked = targets.slice(0, count)
  for (const enemy of marked) {
    const r = enemy.r + 15
    const life = 0.32
    game.slashes.push({ kind: 'control', x, y, tx: enemy.x, ty: enemy.y, r, life, max: life })
    strike(game, enemy)
  }
  return marked.length
}

function throwSpears(game: GameState, { range, targeted }: Swing): number {
  const { p } = game
  const { x, y } = p
  const form = p.form > 0
  let hits = 0
  // The form throws one spear for each offset in the spread. Each spear picks its targets
  // independently, so an enemy standing in two lanes is struck twice and counts as two hits.
  for (const offset of form ? CHARACTERS.saelis.attack.spread : [0]) {
    const angle = p.angle + offset
    const along = { x: cos(angle), y: sin(angle) }
    const life = 0.22
    game.slashes.push({ kind: 'spear', targeted, x, y, angle, r: range, life, max: life, form })
    const inLane = nearestFirst(game, (enemy) => {
      const dx = enemy.x - x
      const dy = enemy.y - y
      // Splits the enemy's offset into the distance along the spear and the distance beside it. At
      // angle 0, an enemy at dx 50 and dy 20 has forward 50 and side 20; with radius 10 it is hit,
      // because 20 is less than 26.
      const forward = dx * along.x + dy * along.y
      const side = Math.abs(-dx * along.y + dy * along.x)
      return forward >= -enemy.r && forward <= range + enemy.r && side < enemy.r + 16
    })
    for (const [place, enemy] of inLane.slice(0, p.pierce).entries()) {
      // Each further enemy on the lane takes less: with a retention of 0.5 the first three take 1,
      // 0.5 and 0.25 of the damage.
      strike(game, enemy, pow(p.pierceRetention, place))
      hits += 1
    }
  }
  if (hits === 0) game.emit({ type: 'swing', hits })
  return hits
}

function sweep(game: GameState, { range, targeted }: Swing): number {
  const { p } = game
  const { x, y, angle } = p
  const form = p.form > 0
  const width = CHARACTERS.torvik.attack.arc
  // The arc is measured to each side of the aim, so the swing covers twice this angle; Math.PI is
  // the full circle.
  const arc = form ? Math.PI : width
  const life = 0.19
  game.slashes.push({ targeted, x, y, angle, arc, r: range, life, max: life, form })
  const swept = nearestFirst(game, (enemy) => {
    const length = distance(enemy, p)
    if (length > range + enemy.r) return false
    // Enemies closer than 48 are hit even behind the hero, as is everything in range during the
    // form.
    if (form || length < 48) return true
    const bearing = atan2(enemy.y - y, enemy.x - x)
    // Sine and cosine wrap the difference into the range from -π to π. Bearing 3 and angle -3
    // differ by 6, but the real gap is about 0.28, which a plain subtraction would miss.
    return Math.abs(atan2(sin(bearing - angle), cos(bearing - angle))) < width
  })
  const struck = swept.slice(0, p.attackTargets)
  for (const enemy of struck) strike(game, enemy)
  if (struck.length > 0) game.shake = Math.min(5, game.shake + 1)
  else game.emit({ type: 'swing' })
  return struck.length
}

/**
 * Throws one knife at each of the nearest enemies in knife range, so fewer enemies mean fewer
 * knives. A knife flies straight to where its target stood, and its lifetime is range divided by
 * speed: at range 300 and speed 600 it lasts 0.5 and covers the range once. Its damage is fixed at
 * the throw and takes neither the afterimage nor the hero's form damage into account.
 */
export function throwKnives(game: GameState): void {
  const { p } = game
  const targets = nearestFirst(game, (enemy) => distance(enemy, p) <= p.knifeRange)
  for (const enemy of targets.slice(0, p.knifeCount)) {
    const dx = enemy.x - p.x
    const dy = enemy.y - p.y
    // Keeps the direction finite when an enemy stands exactly on the player; such a knife has no
    // speed.
    const length = hypot(dx, dy) || 1
    game.projectiles.push({
      friendly: true,
      x: p.x,
      y: p.y,
      vx: (dx / length) * COMBAT.knifeSpeed,
      vy: (dy / length) * COMBAT.knifeSpeed,
      life: p.knifeRange / COMBAT.knifeSpeed,
      r: COMBAT.knifeRadius,
      damage: p.damage * p.knifePower * formBonus(game),
    })
  }
}
