/** A value as one segment of a call's path. A segment that would change the path itself is refused. */
export function encodePathSegment(text: string): string {
  if (text === '' || text === '.' || text === '..') throw new TypeError('Invalid path segment')
  return encodeURIComponent(text)
}
