import { matchPath, type Params } from 'react-router'

/** The path parameters as the router passes them to pages. Null if the path doesn't match the pattern. */
export function pathParameters(pattern: string, pathname: string): Params | null {
  return matchPath(pattern, decodeSegments(pathname))?.params ?? null
}

/** Some programs encode more characters of a link than necessary. The router decodes paths in the same way. */
function decodeSegments(pathname: string): string {
  try {
    const segments = pathname.split('/').map((segment) => decodeURIComponent(segment))
    return segments.map((segment) => segment.replaceAll('/', '%2F')).join('/')
  } catch {
    return pathname
  }
}
