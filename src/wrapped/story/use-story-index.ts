import { useState } from 'react'

/** The index of the current slide. It stays in range when the number of slides changes. */
export function useStoryIndex(count: number) {
  if (!Number.isSafeInteger(count) || count < 1) {
    throw new RangeError('Stories require at least one slide')
  }
  const [stored, setStored] = useState(0)
  const within = (index: number) => Math.max(0, Math.min(index, count - 1))
  return {
    index: within(stored),
    goNext: () => setStored((index) => within(index + 1)),
    goPrev: () => setStored((index) => within(within(index) - 1)),
  }
}
