import { Game } from '@/games/hollow-reaver/engine/game'
import { seededRandom } from '@/games/hollow-reaver/engine/random'
import { Renderer } from '@/games/hollow-reaver/scene/renderer'

/** A survival run shortly before dawn. Its hero circles, takes what is offered and never dies. */
function playUntilLate(): { game: Game; step: () => void } {
  const game = new Game(seededRandom(1))
  game.start('saelis', 'survival')
  const step = () => {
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

// The browser is still warming up.
const firstFrames = 60

/** Milliseconds from each picture of a late crowd to the next. Runs in the game's page. */
export async function timeFrames(count: number): Promise<number[]> {
  const canvas = document.querySelector('canvas')
  if (!canvas) throw new Error('The page has no canvas')
  const renderer = new Renderer(canvas)
  await renderer.loadAssets('saelis', () => {})
  const { game, step } = playUntilLate()
  const times: number[] = []
  return new Promise((done) => {
    let last: number | undefined
    const next = (now: number) => {
      if (last !== undefined) times.push(now - last)
      last = now
      if (times.length === firstFrames + count) return done(times.slice(firstFrames))
      step()
      renderer.draw(game)
      requestAnimationFrame(next)
    }
    requestAnimationFrame(next)
  })
}
