import type { GameState } from '../engine/state'
import type { Actor } from './sprite-animation'

/** Seconds for which a demon, and a boss or hero, stays visible after its death. */
const demonDuration = 0.2
export const maxDeathDuration = 0.8
/** Seconds for which it is white, and then returns to its colours. */
const whiteSeconds = 0.06
const colorSeconds = 0.2

/** The progress of the animation, from 0 to 1. */
export interface DeathProgress {
  colored: number
  sunk: number
}

function progressAt(actor: Actor, age: number): DeathProgress {
  const isDemon = 'type' in actor && actor.type !== 'boss'
  const moving = Math.max(0, age - whiteSeconds)
  return {
    colored: Math.min(1, moving / colorSeconds),
    sunk: Math.min(1, moving / ((isDemon ? demonDuration : maxDeathDuration) - whiteSeconds)),
  }
}

/** Remembers dead figures: the game removes them in the step of the last hit. */
export class DeathAnimations {
  private aliveActors: Actor[] = []
  /** The run time of each death. */
  private readonly deaths = new Map<Actor, number>()

  /** The figures that are dying in this frame. */
  update({ enemies, p, time }: GameState): Map<Actor, DeathProgress> {
    for (const actor of this.aliveActors) {
      if (actor.hp <= 0) this.deaths.set(actor, time)
    }
    this.aliveActors = [...enemies, p].filter(({ hp }) => hp > 0)
    const animations = new Map<Actor, DeathProgress>()
    for (const [actor, since] of this.deaths) {
      const progress = progressAt(actor, time - since)
      // A new run's time restarts at 0, before all deaths of the last one.
      if (progress.sunk === 1 || time < since) this.deaths.delete(actor)
      else animations.set(actor, progress)
    }
    return animations
  }
}
