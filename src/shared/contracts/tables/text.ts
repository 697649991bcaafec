/** The server's definition of white space: unlike `trim()`, with more control characters and without U+FEFF. */
export const whitespaceSet =
  '\t\n\v\f\r\x1c\x1d\x1e\x1f \x85\xa0\u1680\u2000\u2001\u2002\u2003\u2004\u2005\u2006\u2007\u2008\u2009\u200a\u2028\u2029\u202f\u205f\u3000'

/** Trims like the server. */
export function trimText(text: string): string {
  let start = 0
  let end = text.length
  while (start < end && whitespaceSet.includes(text.charAt(start))) start += 1
  while (end > start && whitespaceSet.includes(text.charAt(end - 1))) end -= 1
  return text.slice(start, end)
}

/** The length in code points, as the server counts it. */
export function codePointLength(text: string): number {
  let length = 0
  for (const _ of text) length += 1
  return length
}
