/*
 * Draws the figures of a frame: the hero with shadow and aura, enemies with their leash, crown or
 * health bar, and figures that are dying. The exported functions only read the game state, and
 * when a motion has no frame they leave out the figure itself. Paint order is call order, from the
 * ground upward. Helpers that change the opacity set it back to 1, which drawShadow relies on
 * because it sets none itself.
 */
import { CHARACTERS } from '../engine/balance'
import type { Boss, Enemy, GameState, Player } from '../engine/state'
import { type Context, disc, line, oval, rect } from './canvas-shapes'
import type { DeathProgress } from './death-animation'
import type { Actor, ActorMotion } from './sprite-animation'
import { type SpriteFrame, whiteFrame } from './sprites'

/** The distance from an actor's position down to its feet. */
const groundLine = 8
/** How far a figure sinks as it dies, relative to its height. */
const sinkingDepth = 0.5

interface ActorScene {
  context: Context
  game: GameState
  /** Whether the user prefers reduced motion. */
  reduced: boolean
}

/**
 * Strokes the path that the caller has just built with oval, so nothing else may begin a path in
 * between.
 */
function stroke(context: Context, color: string, width: number, opacity: number): void {
  context.globalAlpha = opacity
  context.strokeStyle = color
  context.lineWidth = width
  context.stroke()
  context.globalAlpha = 1
}

export function drawHero(scene: ActorScene, motion: ActorMotion): void {
  const { context, game, reduced } = scene
  const hero = game.p
  drawShadow(context, hero.x, hero.y, 21)
  drawAura(scene)
  const frame = motion.frame
  if (!frame) return
  // The farther and fainter copy comes first, then the nearer one, and the hero covers both. With
  // dx 1 and dy 0 they stand 48 and 24 pixels to the left of the hero.
  if (hero.dash > 0 && !reduced) {
    for (const [behind, opacity] of [
      [48, 0.1],
      [24, 0.18],
    ] as const) {
      const x = hero.x - hero.dx * behind
      const y = hero.y - hero.dy * behind
      drawFrame(context, frame, { x, y, face: hero.face, opacity })
    }
  }
  // Opacity switches every 1/14 of a second of game time: at 0.1 s the product is 1.4, floored to
  // 1, and the hero is opaque; at 0.15 s it is 2.1, floored to 2, and the hero is pale.
  const blinks = hero.invul > 0 && Math.floor(game.time * 14) % 2 === 0
  const { x, y, face } = hero
  drawFrame(context, frame, {
    x: Math.round(x),
    y: Math.round(y),
    face,
    opacity: blinks ? 0.55 : 1,
  })
}

function drawAura({ context, game, reduced }: ActorScene): void {
  const { x, y, form } = game.p
  const { color } = CHARACTERS[game.character]
  oval(context, x, y + 6, 24, 10)
  stroke(context, color, 2, 0.8)
  if (form <= 0) return
  const radius = game.character === 'veyra' ? 58 : 43
  // Each ring is flattened to 0.35 of its width to lie on the ground: 58 becomes 58 by 20.3, and
  // the second ring 70 by 24.5.
  for (const ring of game.character === 'veyra' ? [radius, radius + 12] : [radius]) {
    oval(context, x, y + 6, ring, 0.35 * ring)
    stroke(context, color, 2, 0.3)
  }
  // With reduced motion the rings stay, and only the circling sparks are dropped.
  if (reduced) return
  context.globalAlpha = 0.6
  for (let spark = 0; spark < 5; spark++) {
    // Five sparks stand 72 degrees apart, and a full turn takes 2π / 1.7, about 3.7 seconds.
    const turn = game.time * 1.7 + (spark * 2 * Math.PI) / 5
    disc(context, x + Math.cos(turn) * radius, y - 35 + Math.sin(turn) * 24, 2.5, color)
  }
  context.globalAlpha = 1
}

export function drawEnemy(scene: ActorScene, enemy: Enemy, motion: ActorMotion): void {
  const { context, game, reduced } = scene
  const { x, y, r, face } = enemy
  drawShadow(context, x, y, r)
  if (enemy.controlled > 0) drawLeash(context, game.p, enemy)
  const bob = reduced || motion.moving ? 0 : Math.sin(game.time * 2.4) * 0.35
  if (motion.frame) {
    const opacity = enemy.hit > 0 ? 0.72 : 1
    drawFrame(context, motion.frame, { x: Math.round(x), y: Math.round(y + bob), face, opacity })
  }
  if (enemy.type === 'boss') drawCrown(context, enemy)
  // The bar appears only after the first damage. With 30 of 40 hp, 34.5 of its 46 pixels are
  // filled.
  if (enemy.type === 'brute' && enemy.hp < enemy.maxHp) {
    rect(context, x - 23, y - 116, 46, 3, '#0c1c23')
    rect(context, x - 23, y - 116, (46 * enemy.hp) / enemy.maxHp, 3, '#e69a63')
  }
}

/** First white, then fading and sinking into the street. */
export function drawDying(
  { context }: ActorScene,
  { x, y, face }: Actor,
  { frame }: ActorMotion,
  { colored, sunk }: DeathProgress,
): void {
  if (!frame) return
  context.save()
  context.beginPath()
  // The clip ends at the ground line, so whatever sinks below it disappears. At sunk 0.5 a frame
  // 100 high has moved down by 25 pixels. The area is two frame widths wide, so the anchor may lie
  // anywhere in the frame, mirrored or not.
  context.rect(x - frame.width, y + groundLine - frame.height, 2 * frame.width, frame.height)
  context.clip()
  const place = { x, y: y + sinkingDepth * sunk * frame.height, face }
  const opacity = 1 - sunk ** 2
  // The white copy goes on top and fades as the colours return. While colored is 0 it is at full
  // strength, so the coloured one can be skipped.
  if (colored > 0) drawFrame(context, frame, { ...place, opacity })
  drawFrame(context, whiteFrame(frame), { ...place, opacity: opacity * (1 - colored) })
  context.restore()
}

function drawShadow(context: Context, x: number, y: number, r: number): void {
  oval(context, x, y + 7, r + 5, 8)
  context.fillStyle = 'rgba(2,8,14,.5)'
  context.fill()
}

/** Connects a controlled demon with the hero. */
function drawLeash(context: Context, hero: Player, { x, y, r }: Enemy): void {
  oval(context, x, y + 6, r + 10, 12)
  stroke(context, '#edd38e', 2, 0.65)
  context.globalAlpha = 0.25
  line(context, hero.x, hero.y - 45, x, y - 42, '#f2d392', 1)
  context.globalAlpha = 1
}

function drawCrown(context: Context, { x, y, color }: Boss): void {
  oval(context, x, y - 171, 35, 10)
  stroke(context, color, 2, 0.65)
  // The stroke above has reset the opacity to 1, so the three spikes need it set again.
  context.globalAlpha = 0.65
  line(context, x - 20, y - 171, x - 23, y - 182, color, 3)
  line(context, x, y - 171, x, y - 189, color, 3)
  line(context, x + 20, y - 171, x + 23, y - 182, color, 3)
  context.globalAlpha = 1
}

interface FramePlacement {
  x: number
  y: number
  /**
   * The value -1 mirrors the frame, and any other value draws it as it is.
   */
  face: number
  opacity: number
}

/** Draws a figure with its feet on its position. */
function drawFrame(
  context: Context,
  frame: SpriteFrame,
  { x, y, face, opacity }: FramePlacement,
): void {
  // Puts the frame's ground row on the ground line: with y 100 and ground 90, top is 18 and that
  // row lands at 108.
  const top = y - frame.ground + groundLine
  context.globalAlpha = opacity
  if (face === -1) {
    context.save()
    // With the origin moved to x, the flip turns about the anchor column, so a figure doesn't jump
    // sideways when it changes direction.
    context.translate(x, top)
    context.scale(-1, 1)
    context.drawImage(frame.image, -frame.anchor, 0, frame.width, frame.height)
    context.restore()
  } else {
    context.drawImage(frame.image, x - frame.anchor, top, frame.width, frame.height)
  }
  context.globalAlpha = 1
}
