import { Game } from '@/games/hollow-reaver/engine/game'
import { seededRandom } from '@/games/hollow-reaver/engine/random'
import { spawn } from '@/games/hollow-reaver/engine/spawning'

/** The time for a simulation step late in an endless run, with the maximum number of enemies. */
export function measure() {
  const game = new Game(seededRandom(1))
  game.start('torvik', 'endless')
  game.time = 900
  game.nextXp = Number.POSITIVE_INFINITY
  const times: number[] = []
  for (let step = 0; step < 7200; step++) {
    while (game.enemies.length < 150) spawn(game)
    game.p.hp = game.p.maxHp
    const start = performance.now()
    game.update(1 / 60, { x: Math.sin(step / 200), y: Math.cos(step / 200) })
    times.push(performance.now() - start)
    game.drainEvents()
  }
  if (game.state !== 'playing') throw new Error('The run ended while it was measured')
  // The first steps run before JIT compilation.
  const sorted = times.slice(1200).sort((a, b) => a - b)
  const quantile = (share: number) =>
    Number((sorted[Math.floor(sorted.length * share)] ?? 0).toFixed(2))
  const figure = 'game: step with a full arena'
  return [
    { figure: `${figure}, median`, value: quantile(0.5), unit: 'ms', budget: 1 },
    { figure: `${figure}, 99 %`, value: quantile(0.99), unit: 'ms', budget: 3 },
  ]
}
