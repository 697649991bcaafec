import { matchPath } from 'react-router'

/**
 * The variable segments of an address that has a pattern's form, percent-decoded as pages get them, or null.
 * A segment that can't be decoded stays as it is: no name in the catalogue looks like it.
 */
export function pathParameters(pattern: string, pathname: string): Record<string, string> | null {
  const match = matchPath(pattern, pathname)
  if (!match) return null
  return Object.fromEntries(
    Object.entries(match.params).map(([name, segment]) => [name, decodeSegment(segment ?? '')]),
  )
}

export function decodeSegment(segment: string): string {
  try {
    return decodeURIComponent(segment)
  } catch {
    return segment
  }
}
