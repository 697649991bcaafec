import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { shopKeys } from '@/shared/api/queries/query-keys'
import { clampTimerDelay } from '@/shared/utils/timer-delay'
import { type ShopCatalogSnapshot, shopCatalogQuery } from './shop-api'

/** How long a collection is still on sale. */
export function remainingTime(
  { receivedAt, remainingAtReceipt }: Omit<ShopCatalogSnapshot, 'catalog'>,
  now = performance.now(),
): number {
  return remainingAtReceipt - (now - receivedAt)
}

/** The collection of the week. When its time is over it is gone at once, and the next one is asked for. */
export function useShopCollection() {
  const queryClient = useQueryClient()
  const query = useQuery(shopCatalogQuery)
  const snapshot = query.data
  /** The end of the last collection whose time was seen to be over. */
  const [expired, setExpired] = useState<string>()

  useEffect(() => {
    if (!snapshot) return
    const expire = () => setExpired(snapshot.catalog.expires_at)
    const rest = remainingTime(snapshot)
    if (rest <= 0) {
      expire()
      return
    }
    const delay = clampTimerDelay(rest)
    const timer = setTimeout(() => {
      if (delay === rest) expire()
      void invalidateQueries(queryClient, { queryKey: shopKeys.catalog })
    }, delay)
    return () => clearTimeout(timer)
  }, [snapshot, queryClient])

  // Also when it couldn't be read again on the way back to the page.
  const isOnSale =
    snapshot && snapshot.catalog.expires_at !== expired && remainingTime(snapshot) > 0
  return { query, snapshot, catalog: isOnSale ? snapshot.catalog : undefined }
}
