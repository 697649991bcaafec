/** Throws for segments that would change the path itself. */
export function encodePathSegment(text: string): string {
  if (text === '' || text === '.' || text === '..') throw new TypeError('Invalid path segment')
  return encodeURIComponent(text)
}
