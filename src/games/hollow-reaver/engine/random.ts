/**
 * Supplies random numbers through a plain function that also carries its state, so that a sequence
 * can be saved and continued. A seed and a restored state pass the same check.
 */
export type Random = () => number

interface SeededRandom extends Random {
  getState(): number
  setState(value: number): void
}

/** The generator's whole state is one unsigned 32-bit integer. */
export function requireState(value: unknown): number {
  if (typeof value === 'number' && Number.isInteger(value) && value >= 0 && value <= 0xffffffff) {
    return value
  }
  throw new RangeError('Состояние генератора должно быть беззнаковым 32-битным целым')
}

/** Mulberry32. Returns numbers from 0 (inclusive) to 1 (exclusive). */
export function seededRandom(seed: number): SeededRandom {
  let state = requireState(seed)
  const random = () => {
    // `>>> 0` keeps the sum unsigned, so getState always returns a value that setState accepts.
    state = (state + 0x6d2b79f5) >>> 0
    let mixed = Math.imul(state ^ (state >>> 15), state | 1)
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61)
    // The largest result is 4294967295 / 4294967296, still below 1.
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296
  }
  return Object.assign(random, {
    getState: () => state,
    setState: (value: number) => {
      state = requireState(value)
    },
  })
}
