import type { GameState } from '../engine/state'
import type { Actor } from './poses'

/** Seconds for which the fallen are still seen: a demon; a boss or the hero. */
const demonFall = 0.2
const largeFall = 0.8
/** Seconds for which they stand there white, and those in which their colours come back. */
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
    sunk: Math.min(1, moving / ((isDemon ? demonFall : largeFall) - whiteTime)),
  }
}

/** Keeps everyone in sight for a moment after the last blow, when the game has let go of them. */
export class Fallen {
  #standing: Actor[] = []
  /** Since when, in the run's time. */
  readonly #fallen = new Map<Actor, number>()

  /** Who is falling in this picture. */
  update({ enemies, p, time }: GameState): Map<Actor, Fall> {
    for (const actor of this.#standing) {
      if (actor.hp <= 0) this.#fallen.set(actor, time)
    }
    this.#standing = [...enemies, p].filter(({ hp }) => hp > 0)
    const falls = new Map<Actor, Fall>()
    for (const [actor, since] of this.#fallen) {
      const fall = fallAt(actor, time - since)
      // A new run's time begins at 0 again, before every fall of the last one.
      if (fall.sunk === 1 || time < since) this.#fallen.delete(actor)
      else falls.set(actor, fall)
    }
    return falls
  }
}

/**
 * The last picture of a run, seconds after its end: everyone stands where they stood, while blows and
 * sparks fade away. The game itself stays as it is.
 */
export function pictureAfterEnd(game: GameState, sinceEnd: number): GameState {
  const seconds = Math.min(sinceEnd, largeFall)
  if (seconds === 0) return game
  const rest = 1 - seconds / largeFall
  const age = <Trace extends { life: number }>(traces: Trace[]) =>
    traces.map((trace) => ({ ...trace, life: trace.life - seconds })).filter(({ life }) => life > 0)
  // Sparks lose their speed as they do in the run.
  const flight = (1 - Math.exp(-3 * seconds)) / 3
  const later: Partial<GameState> = {
    time: game.time + seconds,
    shake: game.shake * rest,
    hitFlash: game.hitFlash * rest,
    slashes: age(game.slashes),
    particles: age(game.particles).map((spark) => ({
      ...spark,
      x: spark.x + spark.vx * flight,
      y: spark.y + spark.vy * flight,
    })),
  }
  return Object.assign(Object.create(game), later)
}
