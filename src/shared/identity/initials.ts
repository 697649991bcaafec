let segmenter: Intl.Segmenter | undefined

/** Keeps letters with accents and composed emoji whole. */
export function splitGraphemes(text: string): string[] {
  segmenter ??= new Intl.Segmenter(undefined, { granularity: 'grapheme' })
  return Array.from(segmenter.segment(text), ({ segment }) => segment)
}

/** The first letters of a name's first two words. */
export function initialsOf(name: string): string {
  const words = name.match(/[\p{L}\p{M}\p{N}]+/gu)
  if (!words) return splitGraphemes(name.trim())[0] ?? ''
  // A letter with its accents. `Intl.Segmenter` would be more precise, but its first use blocks slow phones.
  const letters = words.slice(0, 2).map((word) => /^.\p{M}*/u.exec(word)?.[0] ?? '')
  return letters.join('').toUpperCase()
}
