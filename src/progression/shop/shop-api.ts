/*
 * Reads and changes the shop over HTTP, checking each response against its contract before it is
 * returned. Reads go through React Query options: the catalogue is stored with the moment it
 * arrived, and the account query also hands its profile to the session. Commands check their
 * request as well, then return a fresh inventory. The caller must pass that inventory through
 * `requireOwner` before using it, because the commands themselves don't compare accounts.
 */
import { queryOptions } from '@tanstack/react-query'
import { AppError } from '@/shared/api/errors/api-errors'
import { apiClient } from '@/shared/api/http/api-client'
import { withoutCache, withoutToast } from '@/shared/api/http/request-options'
import { shopKeys } from '@/shared/api/queries/query-keys'
import { requireValid } from '@/shared/contracts/require-valid'
import {
  type ShopCatalogResponse,
  type ShopCheckoutRequest,
  type ShopEquipRequest,
  type ShopInventoryResponse,
  type ShopPurchaseRequest,
  validateShopCatalog,
  validateShopCheckoutRequest,
  validateShopEquipRequest,
  validateShopInventory,
  validateShopPurchaseRequest,
} from '@/shared/contracts/shop.contract'
import { sessionScopeKey } from '@/shared/session/session-scope'
import type { AuthSession } from '@/shared/session/use-auth-session'

/** This week's items. */
export async function fetchShopCatalog(signal: AbortSignal): Promise<ShopCatalogResponse> {
  const response = await apiClient.get('/shop', withoutCache({ signal }))
  return requireValid(response, validateShopCatalog, 'Некорректная коллекция магазина')
}

/**
 * Holds what a countdown needs without the viewer's calendar clock: the time left at receipt, and
 * a monotonic reading to measure the time since then.
 */
export interface ShopCatalogSnapshot {
  catalog: ShopCatalogResponse
  /** `performance.now()`, because the viewer may change the system time. */
  receivedAt: number
  /** In milliseconds, by the server's clock. */
  remainingAtReceipt: number
}

/**
 * The clock is read after the response has arrived, so `receivedAt` excludes the wait. Both dates
 * come from the server: an expiry at 00:00:10 and a server time of 00:00:00 give 10,000 ms. The
 * result is zero or negative if the catalogue arrives expired.
 */
async function takeSnapshot(signal: AbortSignal): Promise<ShopCatalogSnapshot> {
  const catalog = await fetchShopCatalog(signal)
  return {
    catalog,
    receivedAt: performance.now(),
    remainingAtReceipt: Date.parse(catalog.expires_at) - Date.parse(catalog.server_time),
  }
}

export const shopCatalogQuery = queryOptions({
  queryKey: shopKeys.catalog,
  queryFn: ({ signal }) => takeSnapshot(signal),
  staleTime: 0,
  // `performance.now()` and timers stop while the device is asleep.
  refetchOnWindowFocus: 'always',
})

/** The viewer's items, with their profile and its coins. Every shop command returns the same. */
export async function fetchShopInventory(signal: AbortSignal): Promise<ShopInventoryResponse> {
  const response = await apiClient.get('/me/shop', withoutCache({ signal }))
  return requireValid(response, validateShopInventory, 'Некорректные данные инвентаря')
}

/** Another account may have signed in from another tab. */
export function requireOwner(inventory: ShopInventoryResponse, userId: string | null) {
  if (inventory.profile.id !== userId) {
    throw new AppError('SHOP_OWNER_CHANGED', 'Shop account changed', 403)
  }
  return inventory
}

/** Also updates the session's profile, because the site header shows its coins. */
export function shopAccountQuery(auth: AuthSession) {
  // Taken together with the query key, so the response is compared with the account for which the
  // query was built, even if the session changes meanwhile.
  const userId = auth.user?.id ?? null
  return queryOptions({
    queryKey: shopKeys.account(sessionScopeKey(auth)),
    queryFn: async ({ signal }) => {
      const inventory = await fetchShopInventory(signal)
      // A cancelled query must not write to the session, even if its response still arrived.
      signal.throwIfAborted()
      // The owner check throws before `acceptProfile` is called, so another account's profile
      // never reaches the session from here.
      auth.acceptProfile(requireOwner(inventory, userId).profile)
      return inventory
    },
    enabled: userId !== null,
    staleTime: 0,
  })
}

/**
 * The toast is turned off for the request because `execute` in `useShopAccount` reports the errors
 * of commands.
 */
export async function purchaseShopItem(
  request: ShopPurchaseRequest,
  signal: AbortSignal,
): Promise<ShopInventoryResponse> {
  const body = requireValid(request, validateShopPurchaseRequest, 'Некорректная покупка')
  const response = await apiClient.post('/me/shop/purchases', body, withoutToast({ signal }))
  return requireValid(response, validateShopInventory, 'Некорректный ответ покупки')
}

export async function equipShopItem(
  request: ShopEquipRequest,
  signal: AbortSignal,
): Promise<ShopInventoryResponse> {
  const body = requireValid(request, validateShopEquipRequest, 'Некорректный предмет')
  const response = await apiClient.put('/me/shop/equipment', body, withoutToast({ signal }))
  return requireValid(response, validateShopInventory, 'Некорректный ответ оформления')
}

export async function checkoutShopSet(
  request: ShopCheckoutRequest,
  signal: AbortSignal,
): Promise<ShopInventoryResponse> {
  const body = requireValid(request, validateShopCheckoutRequest, 'Некорректный комплект')
  const response = await apiClient.post('/me/shop/checkout', body, withoutToast({ signal }))
  return requireValid(response, validateShopInventory, 'Некорректный ответ покупки комплекта')
}
