import { type Static, Type } from 'typebox'
import { check } from './check'
import { CosmeticItemResponse, CosmeticKind, CosmeticRarity } from './cosmetics.contract'
import { AccountProfileResponse } from './profiles.contract'
import { dateTime, nullable, positiveInteger, record, uuid } from './schemas'

/** What is on sale has a price and a rarity; what somebody owns may have neither. */
export const ShopItemResponse = record({
  ...CosmeticItemResponse.properties,
  rarity: CosmeticRarity,
  price_coins: positiveInteger,
})
export type ShopItemResponse = Static<typeof ShopItemResponse>

/** The collection of one week. `starts_at` names it in purchases: its prices hold as long as it does. */
export const ShopCatalogResponse = record({
  starts_at: dateTime,
  expires_at: dateTime,
  server_time: dateTime,
  items: Type.Array(ShopItemResponse, { minItems: 25, maxItems: 25 }),
})
export type ShopCatalogResponse = Static<typeof ShopCatalogResponse>

export const ShopInventoryResponse = record({
  items: Type.Array(CosmeticItemResponse),
  profile: AccountProfileResponse,
})
export type ShopInventoryResponse = Static<typeof ShopInventoryResponse>

/** Buys what the viewer doesn't own yet of a set, and puts the whole set on. */
export const ShopCheckoutRequest = record({
  user_id: uuid,
  checkout_id: uuid,
  cosmetic_ids: Type.Array(uuid, { minItems: 1, maxItems: 4 }),
  starts_at: dateTime,
})
export type ShopCheckoutRequest = Static<typeof ShopCheckoutRequest>

export const ShopPurchaseRequest = record({
  user_id: uuid,
  purchase_id: uuid,
  cosmetic_id: uuid,
  starts_at: dateTime,
})
export type ShopPurchaseRequest = Static<typeof ShopPurchaseRequest>

/** Without a cosmetic, nothing of the kind is worn. */
export const ShopEquipRequest = record({
  user_id: uuid,
  kind: CosmeticKind,
  cosmetic_id: nullable(uuid),
})
export type ShopEquipRequest = Static<typeof ShopEquipRequest>

export const validateShopCatalog = check(ShopCatalogResponse)
export const validateShopInventory = check(ShopInventoryResponse)
export const validateShopCheckoutRequest = check(ShopCheckoutRequest)
export const validateShopPurchaseRequest = check(ShopPurchaseRequest)
export const validateShopEquipRequest = check(ShopEquipRequest)
