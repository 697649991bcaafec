import { type Static, Type } from 'typebox'
import { check } from './check'
import { CosmeticItemResponse, CosmeticKind, CosmeticRarity } from './cosmetics.contract'
import { AccountProfileResponse } from './profiles.contract'
import { dateTime, nullable, positiveInteger, record, uuid } from './schemas'

/** Items on sale have a price and a rarity. Owned ones may have neither. */
export const ShopItemResponse = record({
  ...CosmeticItemResponse.properties,
  rarity: CosmeticRarity,
  price_coins: positiveInteger,
})
export type ShopItemResponse = Static<typeof ShopItemResponse>

/** The shop items of one week. `starts_at` identifies the week in purchases, because prices change with it. */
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

/** Buys the missing items of a set, and equips the whole set. */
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

/** Null removes the current item of this kind. */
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
