/*
 * Looks up a path's layout in the route table, falling back to 'default'.
 */
import type { LayoutKind } from '../routes/app-route'
import { matchRoute } from '../routes/route-table'

export function layoutKindFor(pathname: string): LayoutKind {
  return matchRoute(pathname)?.route.layout ?? 'default'
}
