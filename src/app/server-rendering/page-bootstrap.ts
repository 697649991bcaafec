import type { QueryClient } from '@tanstack/react-query'
import { isPageBootstrap, type PageEnvironment } from '@/shared/contracts/page-bootstrap.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { type CacheEntry, readPageData } from './page-data'
import { checkPageEpisodeRange } from './page-episode-range'
import { type PageKind, pageKindFor } from './page-kind'

/** What came with a page that the server drew, checked and ready for the cache. */
export interface CheckedBootstrap {
  kind: PageKind['kind']
  /** When the server read the data. */
  updatedAt: number
  environment: PageEnvironment
  entries: CacheEntry[]
}

/** Nothing of a bootstrap is used unless all of it is right, and belongs to this very address. */
export async function validatePageBootstrap(
  value: unknown,
  pathname: string,
  search: string,
): Promise<CheckedBootstrap> {
  const bootstrap = requireValid(value, isPageBootstrap, 'Invalid public page bootstrap')
  const { updatedAt, environment, data } = bootstrap
  if (bootstrap.pathname !== pathname) {
    throw new TypeError('Public page bootstrap belongs to another route')
  }
  const page = pageKindFor(pathname, search)
  if (page.kind !== data.kind) {
    throw new TypeError('Public page bootstrap does not match its route')
  }
  checkPageEpisodeRange(environment)
  const entries = await readPageData(data, page, environment)
  return { kind: page.kind, updatedAt, environment, entries }
}

/** The data is as old as its reading: an old page finds it stale at once and reads it anew. */
export function prefillPageCache(client: QueryClient, bootstrap: CheckedBootstrap): void {
  const { entries } = bootstrap
  const updatedAt = readingTime(bootstrap.updatedAt)
  for (const [key, value] of entries) client.setQueryData(key, value, { updatedAt })
}

/**
 * When the server has read the data, by the clock of this device, which may run minutes wrong. A page that has just
 * come over the network is as old as its first byte; one that the browser had kept tells its age only by the server's
 * clock.
 */
function readingTime(byServer: number): number {
  const [page] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  const hasJustCome = page !== undefined && page.transferSize > page.encodedBodySize
  if (hasJustCome) return performance.timeOrigin + page.responseStart
  return Math.min(byServer, Date.now())
}
