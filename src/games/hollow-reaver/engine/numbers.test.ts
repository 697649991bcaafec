/*
 * Pins the random generator, the elementary functions and the difficulty curve to exact values,
 * since a replay breaks as soon as one last bit changes. Numbers are compared without tolerance,
 * except for one value of the endless curve.
 */
import { expect, test } from 'vitest'
import { encounterAt } from './balance'
import { atan2, hypot, pow } from './math'
import { seededRandom } from './random'

test('a seed always gives the same numbers, and a saved state continues them', () => {
  const random = seededRandom(1)
  expect(random()).toBe(0.6270739405881613)
  const state = random.getState()
  // One draw adds the increment 0x6d2b79f5 to the seed: 1 + 1831565813. The mixing of the output
  // never enters the state.
  expect(state).toBe(1831565814)
  const following = [0.002735721180215478, 0.5274470399599522, 0.9810509674716741]
  expect([random(), random(), random()]).toEqual(following)
  random.setState(state)
  expect([random(), random(), random()]).toEqual(following)
  expect(seededRandom(0)()).toBe(0.26642920868471265)
})

// Just below the range, just above it, a fraction, NaN, and a string that would pass if it were
// converted.
test.each([-1, 4294967296, 1.5, Number.NaN, '1' as never])('%s is not a valid seed', (seed) => {
  expect(() => seededRandom(seed)).toThrow(RangeError)
})

const { NaN: none, POSITIVE_INFINITY: endless } = Number

// `toBe` compares like Object.is, so a 0 fails where -0 is expected, and NaN matches itself.
test.each([
  [hypot(3, 4), 5],
  [hypot(0, -0), 0],
  [hypot(endless, none), endless],
  [atan2(0, 0), 0],
  [atan2(0, -0), Math.PI],
  [atan2(-0, -1), -Math.PI],
  [atan2(-0, 1), -0],
  [atan2(1, 0), Math.PI / 2],
  [atan2(-endless, -endless), (-3 * Math.PI) / 4],
  [pow(0, 0), 1],
  [pow(1, none), none],
  [pow(0.9, 4), 0.6561000000000001],
  // Not the nearest number, but the one that every replay has.
  [pow(0.95, 4), 0.81450625],
])('%d is %d to the last bit', (value, expected) => expect(value).toBe(expected))

test('the difficulty follows its curve, which never ends in an endless run', () => {
  const early = { rate: 1.55, hp: 1.04, speed: 1.0150000000000001, damage: 1 }
  expect(encounterAt(12.5)).toEqual({ ...early, weights: [1, 0, 0, 0] })
  expect(encounterAt(25).weights).toEqual([0.65, 0.3, 0.05, 0])
  expect(encounterAt(-1)).toEqual(encounterAt(0))
  // `toBe` on an object demands the same reference, so both calls must return one shared
  // encounter, not two equal ones.
  expect(encounterAt(390)).toBe(encounterAt(300, 'endless'))
  const wave = { rate: 6.6000000000000005, speed: 1.3, damage: 1.7249999999999999 }
  expect(encounterAt(390, 'endless')).toMatchObject(wave)
  // Allows a difference below 0.0005.
  expect(encounterAt(390, 'endless').hp).toBeCloseTo(3.409, 3)
  expect(encounterAt(5000, 'endless').speed).toBe(1.7)
})
