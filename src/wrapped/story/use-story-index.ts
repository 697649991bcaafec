import { useCallback, useState } from 'react'

/** The place in a story of so many slides. It stays within them, also when they become fewer. */
export function useStoryIndex(count: number) {
  if (!Number.isSafeInteger(count) || count < 1) {
    throw new RangeError('Stories require at least one slide')
  }
  const [stored, setStored] = useState(0)
  const last = count - 1
  const goNext = useCallback(() => setStored((index) => Math.min(index + 1, last)), [last])
  const goPrev = useCallback(
    () => setStored((index) => Math.max(Math.min(index, last) - 1, 0)),
    [last],
  )
  return { index: Math.min(stored, last), goNext, goPrev }
}
