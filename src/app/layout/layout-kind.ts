import { matchPath } from 'react-router'

export type LayoutKind = 'bare' | 'fullscreen' | 'default'

const barePaths = ['/auth/callback', '/wrapped']
const fullscreenPaths = ['/swipe', '/match/:id', '/messages/*']

/** What surrounds the page of an address: nothing, the header alone, or header and footer. */
export function layoutKindFor(pathname: string): LayoutKind {
  const matches = (path: string) => matchPath(path, pathname) !== null
  if (barePaths.some(matches)) return 'bare'
  return fullscreenPaths.some(matches) ? 'fullscreen' : 'default'
}
