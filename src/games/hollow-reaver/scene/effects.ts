/*
 * Draws what happens around the figures: pickups, attack warnings, projectiles, slashes and
 * particles. The functions only read the game state, and how far an effect has come follows from
 * values such as windup, life and max. They expect an opacity of 1 at the start and leave it so,
 * either by a reset or by save and restore. Colours and line widths are not restored.
 */
import type { Enemy, GameState, Pickup, Projectile, Slash } from '../engine/state'
import type { View } from './camera'
import { type Context, disc, line, oval, poly, rect } from './canvas-shapes'

export function drawPickups(context: Context, game: GameState, view: View): void {
  const blood = game.character === 'veyra' ? '#eac577' : '#fa6783'
  for (const pickup of game.pickups) {
    // The check uses the centre, so the 20 extra pixels keep a pickup from vanishing while its
    // glow still reaches into the view.
    if (!isNear(pickup, view, 20)) continue
    drawPickup(context, pickup, game.time, pickup.type === 'xp' ? '#7ee8dc' : blood)
  }
}

function isNear({ x, y }: Pickup, view: View, reach: number): boolean {
  return (
    x >= view.left - reach &&
    x <= view.left + view.width + reach &&
    y >= view.top - reach &&
    y <= view.top + view.height + reach
  )
}

function drawPickup(context: Context, { x, y, r }: Pickup, time: number, color: string): void {
  // Using x as the phase keeps neighbours from bobbing in step. The movement is 2 pixels up and
  // down, and the glow below stays still.
  const middle = y + Math.sin(time * 3 + x) * 2
  context.globalAlpha = 0.13
  disc(context, x, y, r + 7, color)
  context.globalAlpha = 1
  poly(
    context,
    [
      [x, middle - r],
      [x + 0.65 * r, middle],
      [x, middle + r],
      [x - 0.65 * r, middle],
    ],
    color,
  )
  line(context, x - 1, middle - r + 2, x - 1, middle, '#ebffe7', 1)
}

/** Marks where the next attack will hit. */
export function drawWarning(context: Context, enemy: Enemy): void {
  // Outside a windup there is nothing to announce. Types without a branch below get no warning
  // even during one.
  if (enemy.windup <= 0) return
  const { x, y } = enemy
  if (enemy.type === 'spitter') {
    context.globalAlpha = 0.65
    context.setLineDash([8, 10])
    // With aim (0.6, 0.8) the line ends 120 pixels to the right and 160 down.
    line(context, x, y, x + enemy.aim.x * 200, y + enemy.aim.y * 200, '#b4d48c')
  } else if (enemy.type === 'boss') {
    const { target } = enemy
    disc(context, target.x, target.y, 70, 'rgba(255,88,60,.14)')
    context.strokeStyle = 'rgba(255,110,65,.6)'
    context.lineWidth = 4
    // Outlines the path that disc has left behind. This has to come before the dashes are set, or
    // the ring would be dashed, and before line begins a new path.
    context.stroke()
    context.setLineDash([14, 12])
    line(context, x, y, target.x, target.y, 'rgba(255,110,65,.6)', 4)
  }
  // No shape helper resets the dashes, so without this all later lines would be dashed.
  context.setLineDash([])
  context.globalAlpha = 1
}

export function drawProjectile(context: Context, shot: Projectile): void {
  const { x, y, r } = shot
  if (!shot.friendly) {
    disc(context, x, y, r + 5, 'rgba(149,208,129,.17)')
    disc(context, x, y, r, '#97c578')
    // The bright spot never gets smaller than 2: radius 4 would give 1.6 and gets 2, while radius
    // 10 gives 4.
    disc(context, x - 1.5, y - 1.5, Math.max(2, 0.4 * r), '#ecf4b5')
    return
  }
  context.save()
  context.translate(x, y)
  // The shot is drawn as if it flew to the right and is then turned to its velocity: vx 0 and vy 5
  // give a quarter turn, pointing down.
  context.rotate(Math.atan2(shot.vy, shot.vx))
  line(context, -19, 0, -7, 0, '#65aaa6', 3)
  poly(
    context,
    [
      [-7, -4],
      [12, 0],
      [-7, 4],
    ],
    '#e2efee',
  )
  context.restore()
}

type Mark = Extract<Slash, { kind: 'control' }>
type Spear = Extract<Slash, { kind: 'spear' }>
/**
 * What remains is the slash without a required kind, which drawSlash reaches in its last branch.
 */
type Sweep = Exclude<Slash, { kind: string }>

export function drawSlash(context: Context, slash: Slash): void {
  // Runs from 1 down to 0 as life runs out: 0.1 left of 0.4 gives 0.25.
  const fade = slash.life / slash.max
  context.save()
  if (slash.kind === 'retaliation') drawRetaliation(context, slash, fade)
  else if (slash.kind === 'control') drawMark(context, slash, fade)
  else if (slash.kind === 'spear') drawSpear(context, slash, fade)
  else drawSweep(context, slash, fade)
  context.restore()
}

function drawRetaliation(context: Context, { x, y, r }: Slash, fade: number): void {
  context.globalAlpha = 0.7 * fade
  context.strokeStyle = '#e79a9f'
  context.lineWidth = 3
  // The ring starts at radius 0 and grows as it fades; at fade 0.25 it has reached three quarters
  // of r.
  oval(context, x, y, r * (1 - fade), r * (1 - fade))
  context.stroke()
}

function drawMark(context: Context, slash: Mark, fade: number): void {
  const { x, y, tx } = slash
  const ty = slash.ty - 17
  // Widens from r to 1.25 r while fading: r 40 is 45 at half time.
  const ring = slash.r * (1.25 - 0.25 * fade)
  context.globalAlpha = fade
  context.strokeStyle = '#f0d596'
  context.lineWidth = 2
  for (const radius of [ring, 0.65 * ring]) {
    oval(context, tx, ty, radius, radius)
    context.stroke()
  }
  line(context, tx - ring - 8, ty, tx + ring + 8, ty, '#e5bf78', 1)
  line(context, tx, ty - ring - 8, tx, ty + ring + 8, '#e5bf78', 1)
  context.globalAlpha = 0.5 * fade
  line(context, x, y - 25, tx, ty, '#f6d79b')
}

function drawSpear(context: Context, slash: Spear, fade: number): void {
  const { x, y, r, angle, form } = slash
  context.translate(x, y - 17)
  // From here the x axis points along the spear, so the shaft runs from 18 to r and the tip
  // reaches r + 10.
  context.rotate(angle)
  context.globalAlpha = 0.2 * fade
  line(context, 18, 0, r, 0, '#f85c86', form ? 20 : 14)
  context.globalAlpha = 0.9 * fade
  line(context, 18, 0, r, 0, '#e4416e', form ? 7 : 5)
  line(context, 22, -1, r - 10, -1, '#ffc0c7')
  poly(
    context,
    [
      [r - 20, -10],
      [r + 10, 0],
      [r - 20, 10],
    ],
    '#fa7d99',
  )
}

function drawSweep(context: Context, slash: Sweep, fade: number): void {
  const { x, y, r, angle, arc, form } = slash
  context.translate(x, y - 14)
  context.rotate(angle)
  const sweep = (radius: number, opacity: number, width: number, color: string) => {
    context.globalAlpha = opacity * fade
    context.strokeStyle = color
    context.lineWidth = width
    context.beginPath()
    // The arc value is half of the opening, as the stroke goes equally far to both sides of the
    // angle.
    context.arc(0, 0, radius, -arc, arc)
    context.stroke()
  }
  // The layers go from broad and faint to thin and bright, and the thin edge has to come last to
  // stay visible.
  sweep(0.86 * r, 0.22, form ? 32 : 18, form ? '#ff8b35' : '#d5e3df')
  sweep(0.86 * r, 0.8, form ? 12 : 7, form ? '#ffa64c' : '#e5e8c8')
  sweep(0.91 * r, 1, 2, form ? '#ffe7ad' : '#fffad5')
}

export function drawParticles(context: Context, game: GameState): void {
  for (const { x, y, size, color, life } of game.particles) {
    // A particle stays opaque until its last third of a second, then fades: life 0.1 gives 0.3.
    context.globalAlpha = Math.min(1, 3 * life)
    rect(context, x, y, size, size, color)
  }
  context.globalAlpha = 1
}
