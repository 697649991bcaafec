import { freshCall, quietCall } from '@/shared/api/call-options'
import { apiClient } from '@/shared/api/client'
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

/** What is on sale this week. */
export async function fetchShopCatalog(signal: AbortSignal): Promise<ShopCatalogResponse> {
  const reply = await apiClient.get('/shop', freshCall({ signal }))
  return requireValid(reply, validateShopCatalog, 'Некорректная коллекция магазина')
}

/** What the viewer owns, and their profile with its coins. Every command answers with the same. */
export async function fetchShopInventory(signal: AbortSignal): Promise<ShopInventoryResponse> {
  const reply = await apiClient.get('/me/shop', freshCall({ signal }))
  return requireValid(reply, validateShopInventory, 'Некорректные данные инвентаря')
}

export async function purchaseShopItem(
  request: ShopPurchaseRequest,
  signal: AbortSignal,
): Promise<ShopInventoryResponse> {
  const body = requireValid(request, validateShopPurchaseRequest, 'Некорректная покупка')
  const reply = await apiClient.post('/me/shop/purchases', body, quietCall({ signal }))
  return requireValid(reply, validateShopInventory, 'Некорректный ответ покупки')
}

export async function equipShopItem(
  request: ShopEquipRequest,
  signal: AbortSignal,
): Promise<ShopInventoryResponse> {
  const body = requireValid(request, validateShopEquipRequest, 'Некорректный предмет')
  const reply = await apiClient.put('/me/shop/equipment', body, quietCall({ signal }))
  return requireValid(reply, validateShopInventory, 'Некорректный ответ оформления')
}

export async function checkoutShopSet(
  request: ShopCheckoutRequest,
  signal: AbortSignal,
): Promise<ShopInventoryResponse> {
  const body = requireValid(request, validateShopCheckoutRequest, 'Некорректный комплект')
  const reply = await apiClient.post('/me/shop/checkout', body, quietCall({ signal }))
  return requireValid(reply, validateShopInventory, 'Некорректный ответ покупки комплекта')
}
