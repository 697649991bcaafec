/*
 * Turns positions, game time and slashes into one sprite frame per actor. actorPose compares an
 * actor with what it remembered at the last call, adds up the distance walked and picks a frame:
 * walking frames follow distance, hero attacks follow time. It changes and returns the same
 * remembered object each time, so callers shouldn't keep it as a snapshot.
 */
import type { Enemy, GameState, Player, Slash } from '../engine/state'
import type { SceneArt } from './art'
import type { SpriteFrame } from './sprites'

export type Actor = Player | Enemy

/** The movement of one actor, as far as its animation depends on it. */
export interface ActorMotion {
  x: number
  y: number
  /** World pixels walked. */
  distance: number
  time: number
  /**
   * Compared by identity, so that one slash starts only one attack.
   */
  lastSlash: Slash | undefined
  attackAt: number
  frame: SpriteFrame | undefined
  moving: boolean
  type: string
}

// A longer distance within one frame is a knockback or a jump, not a walk.
const maxStride = 80
/** World pixels between two walking frames. */
const demonStep = 24
/**
 * Eight walking frames make a full cycle of 152 world pixels.
 */
const heroStep = 19
/** The longest duration of an attack animation, in seconds. */
const maxAttackSeconds = 0.34

/**
 * A slash without the `targeted` field counts as an attack; one where it is false doesn't.
 */
function isAttack(slash: Slash): boolean {
  return !('targeted' in slash) || slash.targeted
}

/** Chooses the animation frame of each actor. It follows the game's time, so that a pause stops every figure. */
export class SpriteAnimation {
  private readonly art: SceneArt
  /**
   * Held weakly, so the entry of an actor that has left the game can be freed.
   */
  private readonly motion = new WeakMap<Actor, ActorMotion>()

  constructor(art: SceneArt) {
    this.art = art
  }

  actorPose(game: GameState, actor: Actor, type: string): ActorMotion {
    const motion = this.motionOf(game, actor, type)
    // Has to be read before motion.time is updated below. It is false on an actor's first call,
    // which still goes on because no frame exists yet.
    const advanced = game.time > motion.time
    // Clearing the frame makes a hero change shape even while the game is paused.
    if (motion.type !== type) {
      motion.type = type
      motion.frame = undefined
    }
    const isStanding = !advanced || actor.hp <= 0
    if (isStanding && motion.frame) return motion

    const hero = actor === game.p ? game.p : undefined
    const distance = Math.hypot(actor.x - motion.x, actor.y - motion.y)
    const dashing = hero !== undefined && hero.dash > 0
    if (advanced && distance < maxStride && !dashing) motion.distance += distance
    motion.x = actor.x
    motion.y = actor.y
    motion.time = game.time

    const frames = this.art.atlasFrames.get(type)
    if (!frames) throw new Error(`Не загружены кадры персонажа: ${type}`)
    // The hero must also be marked as moving, so being pushed doesn't make him walk. An enemy
    // walks whenever its position changes.
    motion.moving = distance > 0.01 && (hero?.moving ?? true)
    if (hero) {
      this.recordAttack(game, motion)
      this.poseHero(game, hero, motion, frames)
    } else {
      // With two frames, 60 pixels walked give step 2 and so frame 0 again. Standing enemies show
      // frame 0.
      const step = motion.moving ? Math.floor(motion.distance / demonStep) % frames.length : 0
      motion.frame = frames[step]
    }
    return motion
  }

  private motionOf(game: GameState, actor: Actor, type: string): ActorMotion {
    const known = this.motion.get(actor)
    if (known) return known
    const { x, y } = actor
    const motion: ActorMotion = {
      x,
      y,
      distance: 0,
      time: game.time,
      lastSlash: undefined,
      attackAt: -10,
      frame: undefined,
      moving: false,
      type,
    }
    this.motion.set(actor, motion)
    return motion
  }

  private recordAttack(game: GameState, motion: ActorMotion): void {
    const slash = game.slashes.at(-1)
    if (!slash || slash === motion.lastSlash) return
    motion.lastSlash = slash
    // Subtracts the slash's age, so a slash first seen late starts at the right point: at time 12
    // with max 0.3 and life 0.25, the attack began at 11.95.
    if (isAttack(slash)) motion.attackAt = game.time - (slash.max - slash.life)
  }

  private poseHero(
    game: GameState,
    hero: Player,
    motion: ActorMotion,
    frames: SpriteFrame[],
  ): void {
    // Walking and dashing win over an attack. Frames 0 to 7 are the walk, 8 to 11 the attack.
    if (motion.moving || hero.dash > 0) {
      motion.moving = true
      motion.frame = frames[Math.floor(motion.distance / heroStep) % 8]
      return
    }
    // A rate of 0.5 in the other form gives 0.5 * 0.6 * 0.82 = 0.246 seconds. At an age of 0.13,
    // the third of four attack frames is shown, index 10.
    const duration = Math.min(maxAttackSeconds, hero.rate * (hero.form > 0 ? 0.6 : 1) * 0.82)
    const age = game.time - motion.attackAt
    motion.frame =
      age >= 0 && age < duration
        ? frames[8 + Math.min(3, Math.floor((age / duration) * 4))]
        : this.art.idleFrames.get(motion.type)
  }
}
