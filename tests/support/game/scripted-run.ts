/*
 * Plays the game engine with an automatic player and returns its recorded actions, the final
 * counts and a digest of the states passed through. Each pass of the loop either settles an
 * upgrade offer, which takes no tick, or advances the simulation by a sixtieth of a second. The
 * direction is chosen anew on every sixth tick and held in between.
 */
import { Game } from '@/games/hollow-reaver/engine/game'
import { cos, hypot, sin } from '@/games/hollow-reaver/engine/math'
import { seededRandom } from '@/games/hollow-reaver/engine/random'
import type { Point } from '@/games/hollow-reaver/engine/state'
import type { GameCharacter, RankedRunAction } from '@/shared/contracts/games.contract'

const idle: Point = { x: 0, y: 0 }
// Twice the joystick's range: keys and joystick add up.
const directions = Array.from({ length: 8 }, (_, i) => ({
  x: cos((Math.PI * i) / 4) * 2,
  y: sin((Math.PI * i) / 4) * 2,
}))
/**
 * The order is the priority: the first entry that is on offer gets chosen.
 */
const preferredUpgrades = [
  'damage',
  'rate',
  'knives',
  'health',
  'cleave',
  'pierce',
  'edict',
  'thorns',
  'armor',
]

/** Finds a movement away from demons and shots, and towards pickups. */
function chooseMovement({ p, enemies, projectiles, pickups }: Game): {
  input: Point
  danger: number
} {
  const isNear = (item: Point) => hypot(item.x - p.x, item.y - p.y) < 400
  const shots = projectiles.filter((shot) => !shot.friendly)
  const threats = [...enemies.filter((enemy) => !enemy.controlled), ...shots].filter(isNear)
  const pickup = pickups.filter(isNear).slice(0, 20)
  const ways = [idle, ...directions].map((input) => {
    const x = p.x + input.x * 30
    const y = p.y + input.y * 30
    // Nearness to an edge counts from 250 units on: 50 units away adds (250 - 50) / 25 = 8.
    let danger = Math.max(0, 250 - Math.min(x, 2400 - x, y, 1800 - y)) / 25
    for (const threat of threats) {
      const gap = hypot(threat.x - x, threat.y - y) - threat.r - 18
      // A gap of 10 adds 400 / 130, about 3.1; anything closer, even an overlap with a negative
      // gap, adds a flat 40.
      danger += gap < 10 ? 40 : 400 / (gap * gap + 30)
    }
    for (const item of pickup) danger -= 8 / (hypot(item.x - x, item.y - y) + 60)
    return { input, danger }
  })
  // The strict comparison keeps the earlier way on a tie, so standing still wins over an equally
  // dangerous move.
  return ways.reduce((best, way) => (way.danger < best.danger ? way : best))
}

/** Adds the whole state to the digest, except for the upgrades' texts. */
function updateDigest(digest: number, game: Game, chance: number): number {
  const offers = game.offers.map(({ id }) => id)
  let sum = digest
  for (const character of JSON.stringify([{ ...game, offers }, chance])) {
    sum = Math.imul(sum ^ character.charCodeAt(0), 0x01000193)
  }
  return sum
}

/** Plays the same run on every machine, as long as the simulation gives the same numbers. */
export function playScriptedRun(character: GameCharacter, seed: number, steps: number) {
  const random = seededRandom(seed)
  const game = new Game(random)
  game.start(character, 'endless')
  const actions: RankedRunAction[] = []
  let tick = 0
  let digest = 0
  let input = idle
  let logged = idle

  function choose(): void {
    const ids = game.offers.map((offer) => offer.id)
    const wish = preferredUpgrades.find((id) => ids.includes(id))
    // A reroll is tried only when no preferred upgrade is on offer; if it is refused, the first
    // offer is taken.
    if (!wish && game.reroll()) {
      actions.push({ tick, type: 'reroll' })
    } else {
      const id = wish ?? ids[0] ?? ''
      game.choose(id)
      actions.push({ tick, type: 'choose', id })
    }
  }

  while (tick < steps && game.state !== 'lost') {
    if (game.state === 'upgrade') {
      choose()
      continue
    }
    if (tick % 6 === 0) {
      const way = chooseMovement(game)
      input = way.input
      if ((way.danger > 3 || tick % 300 === 0) && game.dash(input.x, input.y))
        actions.push({ tick, type: 'dash', ...input })
      if (game.activate()) actions.push({ tick, type: 'ability' })
    }
    // Comparing references is enough, since every input is idle or one of the shared direction
    // objects. A move is logged only when it changes.
    if (input !== logged) actions.push({ tick, type: 'move', ...input })
    logged = input
    game.update(1 / 60, input)
    game.drainEvents()
    tick += 1
    if (tick % 200 === 0) digest = updateDigest(digest, game, random.getState())
  }
  const { score, kills, bossesKilled: bosses, level } = game
  // The digest is a signed 32-bit number until the shift makes it unsigned: -1 becomes 4294967295.
  return { actions, ticks: tick, score, kills, bosses, level, digest: digest >>> 0 }
}
