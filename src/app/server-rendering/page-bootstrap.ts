import type { QueryClient } from '@tanstack/react-query'
import { isPageBootstrap, type PageEnvironment } from '@/shared/contracts/page-bootstrap.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { type CacheEntry, readPageData } from './page-data'
import { checkPageEpisodeRange } from './page-episode-range'
import { type PageKind, pageKindFor } from './page-kind'

/** The data that a server-rendered page was rendered from, validated and ready for the query cache. */
export interface CheckedBootstrap {
  kind: PageKind['kind']
  /** When the server read the data. */
  updatedAt: number
  environment: PageEnvironment
  entries: CacheEntry[]
}

/** Rejects the whole bootstrap if any part of it is invalid or belongs to another URL. */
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

/** Keeps the data's age, so that an old page refetches stale data at once. */
export function prefillPageCache(client: QueryClient, bootstrap: CheckedBootstrap): void {
  const { entries } = bootstrap
  const updatedAt = fetchTime(bootstrap.updatedAt)
  for (const [key, value] of entries) client.setQueryData(key, value, { updatedAt })
}

/**
 * When the server fetched the data, by this device's clock, which may be minutes off. A page from the network is as old
 * as its first byte. For one from the browser's HTTP cache only the server's time is known.
 */
function fetchTime(serverTime: number): number {
  const [page] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  const isFromNetwork = page !== undefined && page.transferSize > page.encodedBodySize
  if (isFromNetwork) return performance.timeOrigin + page.responseStart
  return Math.min(serverTime, Date.now())
}
