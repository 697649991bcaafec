import { matchPath, type Params } from 'react-router'

/** The variable segments of an address that has a pattern's form, as pages get them; null for any other address. */
export function pathParameters(pattern: string, pathname: string): Params | null {
  return matchPath(pattern, decodeSegments(pathname))?.params ?? null
}

/** As the router does it: some programs encode more of a link than they have to. What can't be decoded stays as it is. */
function decodeSegments(pathname: string): string {
  try {
    const segments = pathname.split('/').map((segment) => decodeURIComponent(segment))
    return segments.map((segment) => segment.replaceAll('/', '%2F')).join('/')
  } catch {
    return pathname
  }
}
