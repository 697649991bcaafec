import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { shopKeys } from '@/shared/api/queries/query-keys'
import { clampTimerDelay } from '@/shared/utils/timer-delay'
import { type ShopCatalogSnapshot, shopCatalogQuery } from './shop-api'

/** In milliseconds. */
export function remainingTime(
  { receivedAt, remainingAtReceipt }: Omit<ShopCatalogSnapshot, 'catalog'>,
  now = performance.now(),
): number {
  return remainingAtReceipt - (now - receivedAt)
}

/** This week's items. They disappear when their time is over, and the next ones are fetched. */
export function useShopCollection() {
  const queryClient = useQueryClient()
  const query = useQuery(shopCatalogQuery)
  const snapshot = query.data
  /** The `expires_at` of the last expired rotation. */
  const [expired, setExpired] = useState<string>()

  useEffect(() => {
    if (!snapshot) return
    const expire = () => setExpired(snapshot.catalog.expires_at)
    const remaining = remainingTime(snapshot)
    if (remaining <= 0) {
      expire()
      return
    }
    const delay = clampTimerDelay(remaining)
    const timer = setTimeout(() => {
      if (delay === remaining) expire()
      void invalidateQueries(queryClient, { queryKey: shopKeys.catalog })
    }, delay)
    return () => clearTimeout(timer)
  }, [snapshot, queryClient])

  // Also checks the time itself, for cached items whose refetch has failed after back navigation.
  const isOnSale =
    snapshot && snapshot.catalog.expires_at !== expired && remainingTime(snapshot) > 0
  return { query, snapshot, catalog: isOnSale ? snapshot.catalog : undefined }
}
