import type { GameState } from '../engine/state'
import type { Actor } from './sprite-animation'

/** Seconds for which a figure is still seen after its death: a demon; a boss or the hero. */
const demonFall = 0.2
export const longestFall = 0.8
/** Seconds for which it is white, and those in which its colours come back. */
const whiteTime = 0.06
const colorTime = 0.2

/** How far a fall has come: both go from 0 to 1. */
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

/** Remembers figures that have died: the game drops them in the step of the last blow. */
export class DeathAnimations {
  private standing: Actor[] = []
  /** When each one died, in the run's time. */
  private readonly deaths = new Map<Actor, number>()

  /** The figures that are falling in this picture. */
  update({ enemies, p, time }: GameState): Map<Actor, Fall> {
    for (const actor of this.standing) {
      if (actor.hp <= 0) this.deaths.set(actor, time)
    }
    this.standing = [...enemies, p].filter(({ hp }) => hp > 0)
    const falls = new Map<Actor, Fall>()
    for (const [actor, since] of this.deaths) {
      const fall = fallAt(actor, time - since)
      // A new run's time begins at 0 again, before every fall of the last one.
      if (fall.sunk === 1 || time < since) this.deaths.delete(actor)
      else falls.set(actor, fall)
    }
    return falls
  }
}
