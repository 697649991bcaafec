/*
 * Moves one DeathAnimations through chosen game times and checks which dead figures it returns.
 */
import { expect, test } from 'vitest'
import { Game } from '../engine/game'
import { seededRandom } from '../engine/random'
import { spawn, spawnBoss } from '../engine/spawning'
import { DeathAnimations } from './death-animation'

test('dead figures stay visible for a moment, bosses longer', () => {
  const game = new Game(seededRandom(1))
  game.start()
  const demon = spawn(game)
  spawnBoss(game)
  const boss = game.enemies.find(({ type }) => type === 'boss')
  const deaths = new DeathAnimations()
  const seenAt = (time: number) => {
    game.time = time
    return [...deaths.update(game).keys()]
  }
  expect(seenAt(10)).toEqual([])

  // The list is emptied too, so the figures are known only from the call at 10. Dead since 10.1,
  // the demon has its 0.2 seconds behind it at 10.35.
  for (const enemy of game.enemies.splice(0)) enemy.hp = 0
  expect(seenAt(10.1)).toEqual([demon, boss])
  expect(seenAt(10.25)).toEqual([demon, boss])
  expect(seenAt(10.35)).toEqual([boss])
  expect(seenAt(0), 'they are still visible in the next run').toEqual([])
  expect(seenAt(10.4)).toEqual([])
})
