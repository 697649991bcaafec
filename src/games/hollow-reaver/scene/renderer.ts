/*
 * Draws the game onto a canvas, in layers: floor, pickups, warnings, figures sorted by depth,
 * attacks, particles and finally the screen effects. resize keeps the canvas size, the scales and
 * the vignette in step with the element, while draw skips a frame that would look the same as the
 * last one. Assets must be loaded before the first draw. World layers use a transform in world
 * pixels, the background and screen effects one in CSS pixels.
 */
import type { GameCharacter } from '@/shared/contracts/games.contract'
import { WORLD } from '../engine/balance'
import type { GameState, Phase, Point } from '../engine/state'
import { guardGameAction } from '../error-handling'
import { drawDying, drawEnemy, drawHero } from './actors'
import { type ReportProgress, SceneArt } from './art'
import { followHero, type View, viewScale } from './camera'
import { type Context, contextOf, createSurface, rect } from './canvas-shapes'
import { CITY_PAD } from './city-edges'
import { DeathAnimations, type DeathProgress } from './death-animation'
import { drawParticles, drawPickups, drawProjectile, drawSlash, drawWarning } from './effects'
import { runEndFrame } from './run-end-animation'
import { type Actor, SpriteAnimation } from './sprite-animation'

/** What a frame depends on: it is drawn again only when one of these has changed. */
interface DrawnFrame {
  /**
   * Compared by identity, so a change inside the same game object is noticed only through its time
   * or phase.
   */
  game: GameState
  time: number
  state: Phase
  viewport: number
  reduced: boolean
}

/**
 * The shade starts at 0.3 of the shorter side and is full at 0.72 of the longer one. For 1000 by
 * 600 these are 180 and 720; a corner, 583 from the centre, gets about three quarters of the full
 * shade.
 */
function paintVignette(width: number, height: number): HTMLCanvasElement {
  const { canvas, context } = createSurface(Math.ceil(width), Math.ceil(height))
  const inner = 0.3 * Math.min(width, height)
  const outer = 0.72 * Math.max(width, height)
  const [x, y] = [width / 2, height / 2]
  const shade = context.createRadialGradient(x, y, inner, x, y, outer)
  shade.addColorStop(0, 'rgba(1,8,15,0)')
  shade.addColorStop(1, 'rgba(1,8,15,.46)')
  rect(context, 0, 0, canvas.width, canvas.height, shade)
  return canvas
}

/** Draws a run. It only reads the game, so that drawing can't affect the simulation. */
export class Renderer {
  readonly canvas: HTMLCanvasElement
  readonly art = new SceneArt()
  /** The world point at the centre of the view. */
  camera: Point = { x: WORLD.w / 2, y: WORLD.h / 2 }
  /** CSS pixels per world pixel. */
  scale = 1
  /**
   * Canvas pixels per CSS pixel.
   */
  ratio = 1

  private readonly context: Context
  /**
   * Must be declared after `art`, since field initialisers run in order.
   */
  private readonly poses = new SpriteAnimation(this.art)
  private readonly motionPreference = matchMedia('(prefers-reduced-motion: reduce)')
  /**
   * Refilled for every drawn frame, to avoid a new array each time.
   */
  private readonly actors: Actor[] = []
  private readonly deaths = new DeathAnimations()
  private width = 0
  private height = 0
  /**
   * Grows with each resize to a visible size, so that the next draw isn't skipped.
   */
  private viewportRevision = 0
  private vignette = document.createElement('canvas')
  private lastDraw: DrawnFrame | undefined

  constructor(canvas: HTMLCanvasElement) {
    this.canvas = canvas
    this.context = contextOf(canvas, { alpha: false })
    // Called directly so that the scales are already set when loadAssets computes the density from
    // them.
    this.resize()
    new ResizeObserver(guardGameAction(() => this.resize())).observe(canvas)
  }

  loadAssets(character: GameCharacter, onProgress: ReportProgress): Promise<void> {
    this.art.density = this.scale * this.ratio
    return this.art.loadAssets(character, onProgress)
  }

  resize(): void {
    const { width, height } = this.canvas.getBoundingClientRect()
    this.width = width
    this.height = height
    // The zero size is stored before leaving, which makes draw do nothing while the canvas is
    // hidden. The old scales stay in place.
    if (width === 0 || height === 0) return
    this.viewportRevision += 1
    this.ratio = devicePixelRatio
    // Setting the size clears the canvas and resets its context, so context settings have to
    // follow.
    this.canvas.width = Math.round(width * this.ratio)
    this.canvas.height = Math.round(height * this.ratio)
    this.scale = viewScale(width)
    // Figures are already scaled for the screen, and a smoother floor would take half of the frame time.
    this.context.imageSmoothingQuality = 'low'
    this.vignette = paintVignette(width, height)
  }

  /** `sinceEnd` is the number of seconds since the run has ended, for the death animation. */
  draw(game: GameState, sinceEnd = 0): void {
    if (!this.art.assetsReady) throw new Error('Иллюстрации игры не загружены')
    if (this.width === 0 || this.height === 0) return
    const reduced = this.motionPreference.matches
    // With reduced motion the real final state is shown at once, without the fading.
    const picture = reduced ? game : runEndFrame(game, sinceEnd)
    const { time, state } = picture
    // Holds `game` rather than `picture`, because runEndFrame returns a new object while the
    // animation runs. Its time moves with sinceEnd and stops at the longest death duration, after
    // which nothing is redrawn.
    const next: DrawnFrame = { game, time, state, viewport: this.viewportRevision, reduced }
    if (this.isUpToDate(next)) return
    this.drawWorld(picture, reduced)
    this.drawFrame(picture, reduced)
    // Set only after both steps, so a draw that threw is tried again.
    this.lastDraw = next
  }

  private isUpToDate(next: DrawnFrame): boolean {
    const last = this.lastDraw
    return (
      last !== undefined &&
      last.game === next.game &&
      last.time === next.time &&
      last.state === next.state &&
      last.viewport === next.viewport &&
      last.reduced === next.reduced
    )
  }

  private drawWorld(game: GameState, reduced: boolean): void {
    const context = this.context
    // Comes first, because the floor's transform below needs the new camera position.
    const view = this.aimCamera(game)
    context.setTransform(this.ratio, 0, 0, this.ratio, 0, 0)
    rect(context, 0, 0, this.width, this.height, '#091820')

    // The matching restore brings back the CSS pixel transform, which drawFrame relies on.
    context.save()
    const shake = reduced ? 0 : game.shake
    const zoom = this.scale * this.ratio
    // The position of the floor's corner on the canvas, rounded because fractions would blur it.
    const left = this.ratio * (this.width / 2 + Math.sin(game.time * 100) * shake * 0.45)
    const top = this.ratio * (this.height / 2 + Math.cos(game.time * 113) * shake * 0.35)
    context.setTransform(
      zoom,
      0,
      0,
      zoom,
      Math.round(left - zoom * (this.camera.x + CITY_PAD)),
      Math.round(top - zoom * (this.camera.y + CITY_PAD)),
    )
    context.drawImage(this.art.floor, 0, 0, WORLD.w + 2 * CITY_PAD, WORLD.h + 2 * CITY_PAD)
    // The floor image starts at the outer margin. After this shift, game positions can be used as
    // they are.
    context.translate(CITY_PAD, CITY_PAD)
    drawPickups(context, game, view)
    for (const enemy of game.enemies) drawWarning(context, enemy)
    this.drawActors(game, view, reduced)
    for (const shot of game.projectiles) drawProjectile(context, shot)
    for (const slash of game.slashes) drawSlash(context, slash)
    drawParticles(context, game)
    context.restore()
  }

  /**
   * Converts the screen size to world pixels: 1200 CSS pixels at a scale of 1.5 show 800, so the
   * left edge is 400 left of the camera.
   */
  private aimCamera(game: GameState): View {
    const width = this.width / this.scale
    const height = this.height / this.scale
    this.camera = followHero(game.p, width, height)
    const { x, y } = this.camera
    return { left: x - width / 2, top: y - height / 2, width, height }
  }

  /** Figures in front cover those further up the street. */
  private drawActors(game: GameState, view: View, reduced: boolean): void {
    // An actor's position is one point, but its figure reaches beyond it. The extra space keeps
    // figures from vanishing while part of them is still in view.
    const right = view.left + view.width + 160
    const bottom = view.top + view.height + 150
    const dyingActors = reduced ? new Map<Actor, DeathProgress>() : this.deaths.update(game)
    this.actors.length = 0
    for (const enemy of game.enemies) {
      const { x, y, hp } = enemy
      const seen = x > view.left - 160 && x < right && y > view.top - 200 && y < bottom
      // Enemies without health are left to the dying actors, so none is drawn twice. With reduced
      // motion they just disappear.
      if (seen && hp > 0) this.actors.push(enemy)
    }
    // With reduced motion a dead hero stays visible, drawn in the usual way.
    if (game.p.hp > 0 || reduced) this.actors.push(game.p)
    this.actors.push(...dyingActors.keys())
    this.actors.sort((a, b) => a.y - b.y)

    const scene = { context: this.context, game, reduced }
    for (const actor of this.actors) {
      const isEnemy = 'type' in actor
      // An enemy out of view isn't posed, so its walk doesn't advance there.
      const pose = this.poses.actorPose(game, actor, isEnemy ? actor.type : heroPose(game))
      const progress = dyingActors.get(actor)
      if (progress) drawDying(scene, actor, pose, progress)
      else if (isEnemy) drawEnemy(scene, actor, pose)
      else drawHero(scene, pose)
    }
  }

  private drawFrame(game: GameState, reduced: boolean): void {
    const context = this.context
    context.drawImage(this.vignette, 0, 0, this.width, this.height)
    if (reduced || game.hitFlash <= 0) return
    // The remaining flash serves as opacity. The stroke is centred on the canvas edge, so only 10
    // of its 20 pixels show.
    context.strokeStyle = `rgba(245,79,65,${game.hitFlash})`
    context.lineWidth = 20
    context.strokeRect(0, 0, this.width, this.height)
  }
}

/**
 * Gives the key under which actorPose looks up the frames: a transformed torvik uses 'form', a
 * transformed saelis 'saelis_form'.
 */
function heroPose({ character, p }: GameState): string {
  if (p.form <= 0) return character
  return character === 'torvik' ? 'form' : `${character}_form`
}
