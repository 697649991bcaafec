import type { GameState } from '../engine/state'
import type { Actor } from './sprite-animation'

/** Seconds for which a demon, and a boss or hero, stays visible after its death. */
const demonFall = 0.2
export const longestFall = 0.8
/** Seconds for which it is white, and then returns to its colours. */
const whiteTime = 0.06
const colorTime = 0.2

/** The progress of the animation, from 0 to 1. */
export interface Fall {
  colored: number
  sunk: number
}

function fallAt(actor: Actor, age: number): Fall {
  const isDemon = 'type' in actor && actor.type !== 'boss'
  const moving = Math.max(0, age - whiteTime)
  return {
    colored: Math.min(1, moving / colorTime),
    sunk: Math.min(1, moving / ((isDemon ? demonFall : longestFall) - whiteTime)),
  }
}

/** Remembers dead figures: the game removes them in the step of the last hit. */
export class DeathAnimations {
  private standing: Actor[] = []
  /** The run time of each death. */
  private readonly deaths = new Map<Actor, number>()

  /** The figures that are dying in this frame. */
  update({ enemies, p, time }: GameState): Map<Actor, Fall> {
    for (const actor of this.standing) {
      if (actor.hp <= 0) this.deaths.set(actor, time)
    }
    this.standing = [...enemies, p].filter(({ hp }) => hp > 0)
    const falls = new Map<Actor, Fall>()
    for (const [actor, since] of this.deaths) {
      const fall = fallAt(actor, time - since)
      // A new run's time restarts at 0, before all deaths of the last one.
      if (fall.sunk === 1 || time < since) this.deaths.delete(actor)
      else falls.set(actor, fall)
    }
    return falls
  }
}
