/*
 * Checks `TapSequence` on a fake clock. The `tap` helper replays taps written as text at their
 * given times, lets the remaining timers run, and returns the triggered actions as one string with
 * zones and times, so that a case compares both order and timing.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { tapZone } from './gesture-config'
import { TapSequence } from './tap-sequence'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

/** Lists the actions that taps trigger, with their times. Each tap is "pointer fraction-of-width time". */
async function tap(taps: string[], waits = false): Promise<string> {
  const sequence = new TapSequence()
  const done: string[] = []
  const startedAt = Date.now()
  const note = (kind: string) => (zone: { zone: string }) =>
    void done.push(`${kind} ${zone.zone} ${Date.now() - startedAt}`)
  for (const text of taps) {
    const [pointerType = '', fraction, time] = text.split(' ')
    // Advances by the gap since the previous tap, firing the timers due by then. Before a tap at
    // 301, the timer of a tap at 0 has already acted at 300.
    await vi.advanceTimersByTimeAsync(startedAt + Number(time) - Date.now())
    const tapped = { zone: tapZone(Number(fraction)), pointerType, time: Number(time) }
    sequence.add(tapped, { single: note('single'), double: note('double') }, waits)
  }
  // Lets a last tap that still waits for a second one act.
  await vi.runAllTimersAsync()
  return done.join(', ')
}

test.each([
  ['a tap at the side waits for a second one', ['touch 0.1 0'], 'single left 300'],
  [
    'two taps at the same side are a double tap',
    ['touch 0.1 0', 'touch 0.2 250'],
    'double left 250',
  ],
  ['a tap in the centre acts immediately, at its edge too', ['touch 0.3 0'], 'single center 0'],
  [
    'the centre has no double taps',
    ['touch 0.5 0', 'touch 0.5 100'],
    'single center 0, single center 100',
  ],
  [
    'taps at different sides are two single taps',
    ['touch 0.1 0', 'touch 0.9 200'],
    'single left 200, single right 500',
  ],
  [
    'slow taps are two single taps',
    ['touch 0.1 0', 'touch 0.1 301'],
    'single left 300, single left 601',
  ],
  [
    'a double click undoes its first click',
    ['mouse 0.1 0', 'mouse 0.9 100'],
    'single left 0, single right 100, double right 100',
  ],
])('%s', async (_case, taps, done) => expect(await tap(taps)).toBe(done))

test('with delayed clicks, a double click triggers no single click', async () => {
  // The first click is still pending at 100, so the second one drops it and has nothing to undo.
  expect(await tap(['mouse 0.5 0', 'mouse 0.5 100'], true)).toBe('double center 100')
  expect(await tap(['mouse 0.5 0'], true)).toBe('single center 300')
})
