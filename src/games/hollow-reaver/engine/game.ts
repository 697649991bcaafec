/*
 * Drives a run: commands change its state between steps, and `update` advances it while it is
 * playing. A step moves the player, spawns, attacks, then moves enemies and projectiles, applies
 * the strongest hit, and only afterwards removes the dead and collects pickups. Enough experience
 * switches to the upgrade state, where `update` does nothing until `choose` accepts an offer.
 * Events gather along the way until the caller drains them.
 */
import type { GameCharacter } from '@/shared/contracts/games.contract'
import { convertDemons } from './allies'
import { attack, throwKnives } from './attacks'
import {
  CHARACTERS,
  COMBAT,
  clamp,
  ENDLESS,
  type GameMode,
  MODES,
  PROGRESSION,
  RUN_SECONDS,
} from './balance'
import { burst, hurt } from './damage'
import { moveEnemies } from './enemies'
import { cos, hypot, pow, sin } from './math'
import { collectPickups } from './pickups'
import { movePlayer } from './player'
import { flyProjectiles } from './projectiles'
import type { Random } from './random'
import { spawnDue } from './spawning'
import { type GameEvent, GameState, type Point } from './state'
import { deriveStats, drawOffers } from './upgrades'

/**
 * A run of the game. It only advances in fixed steps and takes commands between them, so that the same seed and
 * commands reproduce the same run, bit for bit. The order of operations, lists, sums and random numbers is therefore
 * part of its behaviour.
 */
export class Game extends GameState {
  // biome-ignore lint/plugin: a game without a run's generator only stands behind the menu
  constructor(random: Random = Math.random) {
    super(random, 'torvik', 'survival')
  }

  /**
   * Copies a fresh state into this same object, so references to the game stay valid. Only hero,
   * mode, generator and the current `state` are carried over.
   */
  reset(): void {
    const { random, character, mode, state } = this
    Object.assign(this, new GameState(random, character, mode), { state })
  }

  start(character: GameCharacter = this.character, mode: GameMode = this.mode): void {
    // Own keys only, so inherited names such as `toString` are refused.
    if (!Object.hasOwn(MODES, mode)) throw new TypeError(`Неизвестный режим: ${mode}`)
    this.mode = mode
    if (!Object.hasOwn(CHARACTERS, character)) {
      throw new TypeError(`Неизвестный персонаж: ${character}`)
    }
    this.character = character
    this.reset()
    // Set after the reset, which would otherwise keep the old state, such as the menu.
    this.state = 'playing'
    this.emit({ type: 'start' })
  }

  drainEvents(): GameEvent[] {
    // Empties the list in place, so each event is handed out once.
    return this.events.splice(0)
  }

  pause(): boolean {
    if (this.state !== 'playing') return false
    this.state = 'paused'
    this.emit({ type: 'pause' })
    return true
  }

  resume(): boolean {
    if (this.state !== 'paused') return false
    this.state = 'playing'
    this.emit({ type: 'resume' })
    return true
  }

  /** Dashes in this direction, or where the player is facing. */
  dash(x = 0, y = 0): boolean {
    const { p } = this
    if (this.state !== 'playing' || p.dashCd > 0) return false
    // Input shorter than 0.1 counts as no direction. Longer input is normalised, so its strength
    // does not change the dash speed.
    const length = hypot(x, y)
    // The run's log drops the sign of a zero, so it must not reach the direction.
    p.dx = length > 0.1 ? x / length || 0 : cos(p.angle)
    p.dy = length > 0.1 ? y / length || 0 : sin(p.angle)
    p.dash = COMBAT.dashDuration
    p.afterimageTime = COMBAT.afterimageWindow
    // Takes the longer of the two, so a dash never cuts short a protection that is already
    // running.
    p.invul = Math.max(p.invul, COMBAT.dashInvulnerability)
    p.dashCd = p.dashMax
    this.emit({ type: 'dash' })
    return true
  }

  /** Activates the hero's form. */
  activate(): boolean {
    const { p } = this
    if (this.state !== 'playing' || p.blood < COMBAT.bloodCapacity || p.form > 0) return false
    p.blood = 0
    p.form = p.formDuration
    p.invul = Math.max(COMBAT.activationInvulnerability, p.invul)
    p.hp = Math.min(p.maxHp, p.hp + COMBAT.activationHealing)
    this.shake = 10
    // Conversion comes before the event and the burst; the tests expect `control` ahead of
    // `transform`.
    if (this.character === 'veyra') convertDemons(this)
    this.emit({ type: 'transform' })
    burst(this, p, '#ff702e', 55, 210)
    return true
  }

  /** Takes one of the offered upgrades. */
  choose(id: string): boolean {
    const { p } = this
    if (this.state !== 'upgrade' || !this.offers.some((offer) => offer.id === id)) return false
    const previous = p.maxHp
    this.upgrades[id] = (this.upgrades[id] ?? 0) + 1
    // Stats are derived anew from all upgrade counts, not added to the current ones, so the new
    // count must be stored first.
    Object.assign(p, deriveStats(this.character, this.upgrades))
    p.hp = clamp(p.hp + Math.max(0, p.maxHp - previous), 0, p.maxHp)
    // If the upgrade shortened the dash cooldown, a wait already running is shortened to match.
    p.dashCd = Math.min(p.dashCd, p.dashMax)
    this.state = 'playing'
    p.invul = Math.max(COMBAT.upgradeInvulnerability, p.invul)
    this.emit({ type: 'upgrade', id })
    // Must follow the switch to playing, because a further level sets the state back to upgrade.
    if (this.xp >= this.nextXp) this.levelUp()
    return true
  }

  /** Draws new offers for the same level. */
  reroll(): boolean {
    if (this.state !== 'upgrade' || this.rerolls <= 0) return false
    this.rerolls -= 1
    this.drawOffers()
    this.emit({ type: 'upgrade' })
    return true
  }

  update(step: number, input: Partial<Point> = {}): void {
    if (this.state !== 'playing') return
    // A long frame is cut to 0.05 seconds, so the game slows down instead of letting things jump
    // far in one step.
    const dt = clamp(step, 0, 0.05)
    this.time += dt
    const movement = movePlayer(this, input, dt)
    spawnDue(this, dt)
    this.attackWhenDue(dt)
    const touched = moveEnemies(this, movement, dt)
    const incoming = Math.max(touched, flyProjectiles(this, dt))
    if (incoming > 0) hurt(this, incoming)
    // The hit may have ended the run. Nothing is then collected, levelled or won in this step.
    if (this.state !== 'playing') return

    this.projectiles = this.projectiles.filter(({ life }) => life > 0)
    // Removal waits until here because the loops above still walk the list and skip the dead by
    // their health.
    this.enemies = this.enemies.filter(({ hp }) => hp > 0)
    collectPickups(this, dt)
    if (this.xp >= this.nextXp) this.levelUp()
    this.ageEffects(dt)
    const dawn = this.mode === 'survival' && this.time >= RUN_SECONDS && this.bossKilled
    // A level gained in this very step comes first: the win then waits for the next step after the
    // choice.
    if (dawn && this.state === 'playing') this.end(true)
  }

  private attackWhenDue(dt: number): void {
    const { p } = this
    this.attackClock -= dt
    if (this.attackClock <= 0) {
      attack(this)
      // Restarts from the full interval and drops any overshoot. With a rate of 0.5, a form and a
      // `formHaste` of 0.4 it is 0.5 × 0.7 / 1.4 = 0.25 seconds.
      this.attackClock = p.rate * (p.form > 0 ? COMBAT.formRate / (1 + p.formHaste) : 1)
    }
    // Runs even without knives, so the first throw can follow soon after the player gets them.
    this.knifeClock -= dt
    if (p.knifeCount > 0 && this.knifeClock <= 0) {
      throwKnives(this)
      this.knifeClock = p.knifeRate
    }
  }

  private levelUp(): void {
    // Pays with the old threshold, so this must come before `nextXp` is replaced. The level must
    // rise before it too, as the endless formula reads it.
    this.xp -= this.nextXp
    this.level += 1
    this.nextXp = Math.round(
      this.mode === 'endless'
        ? PROGRESSION.firstXp *
            pow(1 + (this.level - 1) * ENDLESS.experienceGrowth, ENDLESS.experienceCurve)
        : this.nextXp * PROGRESSION.xpGrowth + PROGRESSION.xpStep,
    )
    this.drawOffers()
    // When no offers are left, play goes on without a choice and without a `level` event.
    this.state = this.offers.length > 0 ? 'upgrade' : 'playing'
    if (this.state === 'upgrade') this.emit({ type: 'level' })
  }

  private drawOffers(): void {
    const { character, level, upgrades, random, mode } = this
    this.offers = drawOffers(character, level, upgrades, random, mode)
  }

  private ageEffects(dt: number): void {
    for (const slash of this.slashes) slash.life -= dt
    this.slashes = this.slashes.filter(({ life }) => life > 0)
    for (const particle of this.particles) {
      particle.x += particle.vx * dt
      particle.y += particle.vy * dt
      // Slows by 5% per step regardless of `dt`, so the visible path depends on the step rate.
      particle.vx *= 0.95
      particle.vy *= 0.95
      particle.life -= dt
    }
    this.particles = this.particles.filter(({ life }) => life > 0)
  }
}
