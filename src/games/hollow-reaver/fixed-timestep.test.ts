/*
 * Feeds the clock made-up frame times in milliseconds and counts the steps it hands out.
 */
import { expect, test } from 'vitest'
import { FixedTimestep } from './fixed-timestep'

test('steps follow the elapsed time, and pauses or stutters are not caught up', () => {
  const clock = new FixedTimestep()
  const steps = (time: number) => clock.advance(time).steps
  // The 250 ms gap counts as 100 ms and gives 6 steps; the two 10 ms frames only make a step
  // together.
  expect([1000, 1250, 1260, 1270].map(steps)).toEqual([0, 6, 0, 1])
  clock.restart()
  expect([90_000, 90_017].map(steps)).toEqual([0, 1])
})
