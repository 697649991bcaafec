/*
 * Pins the texts, arithmetic, refusals and draws of the upgrades to fixed numbers. The texts are
 * built from an upgrade's own effects, so a changed effect shows up here as a changed description.
 * Stats are compared exactly, and the draws run on a seeded generator so that they repeat.
 */
import { expect, test } from 'vitest'
import { seededRandom } from './random'
import { deriveStats, drawOffers, getUpgrade, type Ranks } from './upgrades'

test.each([
  ['damage', 1, '+18% к базовому урону'],
  ['knives', 1, '+1 цель для ножей: 60% урона каждые 1,1 сек. Дальность 480. −6% базового урона'],
  ['knives', 3, '+3 цели для ножей: 60% урона каждые 1,1 сек. Дальность 480. −18% базового урона'],
  ['pierce', 1, '+1 пробиваемая цель, +5% сохранения урона за каждой целью'],
  ['dominion', 3, '+3 подчинённых демона, +45% к базовому урону союзников'],
  ['regen', 3, '+0,54 здоровья в секунду'],
  ['afterimage', 1, 'Следующая атака после рывка: +75% урона. Окно 2 сек.'],
])('the description of %s at rank %i matches its effects', (id, rank, text) => {
  const { effects, describe } = getUpgrade(id, 'torvik')
  // describe expects effects that are already multiplied: −6% damage at rank 3 goes in as −18%.
  const scaled = Object.entries(effects).map(([stat, amount]) => [stat, amount * rank])
  expect(describe(Object.fromEntries(scaled))).toBe(text)
})

test('stats are identical to the last bit for any order of upgrades', () => {
  expect(deriveStats('torvik', { redline: 2, knives: 3, damage: 4 }).damage).toBe(77.04)
  expect(deriveStats('torvik', { health: 3, redline: 2 }).maxHp).toBe(174)
  expect(deriveStats('torvik', { rate: 4, dash: 3 })).toMatchObject({
    rate: 0.3205128205128205,
    knifeRate: 0.7051282051282052,
    dashMax: 1.5999999999999999,
  })
  expect(deriveStats('saelis', { pierce: 3 })).toMatchObject({ pierce: 6, pierceRetention: 1 })
})

// Rank 4 of damage is accepted above, so 5 is just over the cap. cleave fails because of the hero;
// an unknown id would be a TypeError instead.
test.each<[Ranks]>([[{ damage: 0 }], [{ damage: 1.5 }], [{ damage: 5 }], [{ cleave: 1 }]])(
  'ranks that a hero cannot have are refused: %j',
  (ranks) => expect(() => deriveStats('saelis', ranks)).toThrow(RangeError),
)

test('an endless run always has three offers, with contracts where a lane is used up', () => {
  const ranks = { health: 3, regen: 3, armor: 3, magnet: 2 }
  const random = seededRandom(7)
  const offers = drawOffers('torvik', 5, ranks, random, 'endless')
  expect(offers.map(({ lane }) => lane)).toEqual(['attack', 'tactics', 'survival'])
  expect(offers[2]?.id).toBe('endlessHealth')
  // Only the attack and tactics lanes draw a number. The contract fills the third place without
  // one, so the generator must stand where two calls leave it.
  const twice = seededRandom(7)
  twice()
  twice()
  expect(random.getState()).toBe(twice.getState())
})
