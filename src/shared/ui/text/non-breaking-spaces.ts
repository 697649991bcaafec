/** Russian typography: a line must not end with a short word such as "у", "на" or "и". */
export function addNonBreakingSpaces(text: string): string {
  return text.replace(/(?<![\p{L}\d])(\p{L}{1,2}) (?=\S)/gu, '$1\u00a0')
}
