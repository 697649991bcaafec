import type { GameState } from '../engine/state'
import { maxDeathDuration } from './death-animation'

/** Slows sparks down as in a running game. */
const drag = 3

/**
 * The frame to draw some seconds after a run has ended: figures stand still, while attacks and sparks fade out. The
 * game itself isn't changed.
 */
export function runEndFrame(game: GameState, sinceEnd: number): GameState {
  const seconds = Math.min(sinceEnd, maxDeathDuration)
  if (seconds === 0) return game
  const rest = 1 - seconds / maxDeathDuration
  const age = <Trace extends { life: number }>(traces: Trace[]) =>
    traces.map((trace) => ({ ...trace, life: trace.life - seconds })).filter(({ life }) => life > 0)
  const flight = (1 - Math.exp(-drag * seconds)) / drag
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
