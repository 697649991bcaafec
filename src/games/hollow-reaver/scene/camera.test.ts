import { expect, test } from 'vitest'
import { followHero, viewScale } from './camera'

test('the camera follows the hero and stops at the edge of the painted city', () => {
  expect([599, 600, 1150, 1280].map(viewScale)).toEqual([0.84, 600 / 1150, 1, 1.1])
  const width = 1280 / 1.1
  expect(followHero({ x: 45, y: 45 }, width, 600)).toEqual({ x: width / 2 - 472, y: 45 })
  // A view wider than the painted city is centred on the world.
  expect(followHero({ x: 45, y: 900 }, 3400, 600)).toEqual({ x: 1200, y: 900 })
})
