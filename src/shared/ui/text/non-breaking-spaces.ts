/** A line shouldn't end with "у", "на" or "и": short words stay with the next one. */
export function addNonBreakingSpaces(text: string): string {
  return text.replace(/(?<![\p{L}\d])(\p{L}{1,2}) (?=\S)/gu, '$1\u00a0')
}
