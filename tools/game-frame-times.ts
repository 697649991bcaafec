/*
 * Measures how evenly the browser draws a crowded game scene. `timeFrames` loads the renderer,
 * lets `simulateLateGame` play up to second 285 without drawing, and then advances and draws the
 * game once per animation frame. The seeded random numbers and the fixed step of 1/60 second keep
 * the simulated run independent of the display's speed.
 */
import { Game } from '@/games/hollow-reaver/engine/game'
import { seededRandom } from '@/games/hollow-reaver/engine/random'
import { Renderer } from '@/games/hollow-reaver/scene/renderer'

/** A survival run shortly before its end, with many enemies. The hero runs in circles and never dies. */
function simulateLateGame(): { game: Game; step: () => void } {
  const game = new Game(seededRandom(1))
  game.start('saelis', 'survival')
  const step = () => {
    // An offered upgrade is taken at once, so that the run can go on unattended.
    if (game.state === 'upgrade') game.choose(game.offers[0]?.id ?? '')
    game.p.hp = game.p.maxHp
    game.activate()
    const angle = game.time / 2
    game.update(1 / 60, { x: Math.cos(angle), y: Math.sin(angle) })
    game.drainEvents()
  }
  while (game.time < 285) step()
  return { game, step }
}

const warmUpFrames = 60

/** Measures the milliseconds between frames. Runs in the game's page. */
export async function timeFrames(count: number): Promise<number[]> {
  const canvas = document.querySelector('canvas')
  if (!canvas) throw new Error('The page has no canvas')
  const renderer = new Renderer(canvas)
  await renderer.loadAssets('saelis', () => {})
  const { game, step } = simulateLateGame()
  const times: number[] = []
  return new Promise((resolve) => {
    let previous: number | undefined
    const next = (now: number) => {
      // The first callback has no predecessor and yields no interval. For a count of 100, 161
      // callbacks give 160 intervals, of which the first 60 are dropped.
      if (previous !== undefined) times.push(now - previous)
      previous = now
      if (times.length === warmUpFrames + count) return resolve(times.slice(warmUpFrames))
      step()
      renderer.draw(game)
      requestAnimationFrame(next)
    }
    requestAnimationFrame(next)
  })
}
