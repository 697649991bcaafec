import type { GameRun } from '@/shared/contracts/games.contract'
import type { RankedRun } from './bridge/ranked-run'
import { beginRankedRun } from './bridge/ranking'
import { Game } from './engine/game'
import { seededRandom } from './engine/random'
import type { Point } from './engine/state'
import { STEP_SECONDS } from './fixed-timestep'

function randomSeed(): number {
  const [seed = 0] = crypto.getRandomValues(new Uint32Array(1))
  return seed
}

/** A game and, if it is ranked, the log from which the server replays it. */
export class Run {
  readonly game: Game
  readonly ranked: RankedRun | undefined
  /** Seconds since the run has ended. The game's own time stops at the end. */
  sinceEnd = 0

  constructor(game: Game, ranked?: RankedRun) {
    this.game = game
    this.ranked = ranked
  }

  /** `granted` is the server's permission for a ranked run. */
  static prepare(serverRun: GameRun | null): Run {
    const game = new Game(seededRandom(serverRun?.seed ?? randomSeed()))
    return new Run(game, serverRun ? beginRankedRun(serverRun.id) : undefined)
  }

  get isOver(): boolean {
    return this.game.state === 'won' || this.game.state === 'lost'
  }

  step(input: Point): void {
    if (this.isOver) this.sinceEnd += STEP_SECONDS
    const counts = this.game.state === 'playing'
    if (counts) this.ranked?.update(input)
    this.game.update(STEP_SECONDS, input)
    if (counts) this.ranked?.advance()
  }

  // Only commands that the game has accepted are logged.

  dash({ x, y }: Point): void {
    if (this.game.dash(x, y)) this.ranked?.action({ type: 'dash', x, y })
  }

  transform(): boolean {
    const isAccepted = this.game.activate()
    if (isAccepted) this.ranked?.action({ type: 'ability' })
    return isAccepted
  }

  choose(id: string): boolean {
    const isAccepted = this.game.choose(id)
    if (isAccepted) this.ranked?.action({ type: 'choose', id })
    return isAccepted
  }

  reroll(): boolean {
    const isAccepted = this.game.reroll()
    if (isAccepted) this.ranked?.action({ type: 'reroll' })
    return isAccepted
  }
}
