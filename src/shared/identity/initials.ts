let segmenter: Intl.Segmenter | undefined

/** The letters of a text as a reader sees them: an accent or an emoji of several parts stays whole. */
export function splitGraphemes(text: string): string[] {
  segmenter ??= new Intl.Segmenter(undefined, { granularity: 'grapheme' })
  return Array.from(segmenter.segment(text), ({ segment }) => segment)
}

/** What stands for a missing picture: the first letters of a name's first two words. */
export function initialsOf(name: string): string {
  const words = name.match(/[\p{L}\p{M}\p{N}]+/gu)
  if (!words) return splitGraphemes(name.trim())[0] ?? ''
  // A letter with its accents. A segmenter would know more, but its first use holds up a slow phone.
  const letters = words.slice(0, 2).map((word) => /^.\p{M}*/u.exec(word)?.[0] ?? '')
  return letters.join('').toUpperCase()
}
