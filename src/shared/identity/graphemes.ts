const segmenter = new Intl.Segmenter(undefined, { granularity: 'grapheme' })

/** The letters of a text as a reader sees them: an accent or an emoji of several parts stays whole. */
export function splitGraphemes(text: string): string[] {
  return Array.from(segmenter.segment(text), ({ segment }) => segment)
}

/** What stands for a missing picture: the first letters of a name's first two words. */
export function initialsOf(name: string): string {
  const words = name.match(/[\p{L}\p{M}\p{N}]+/gu) ?? [name.trim()]
  return words
    .slice(0, 2)
    .map((word) => splitGraphemes(word)[0]?.toUpperCase() ?? '')
    .join('')
}
