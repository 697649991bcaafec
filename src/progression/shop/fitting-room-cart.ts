import type { CosmeticItemResponse, CosmeticKind } from '@/shared/contracts/cosmetics.contract'
import type { ShopCatalogResponse } from '@/shared/contracts/shop.contract'

/** The selected items, at most one of each kind. */
export type Cart = readonly CosmeticItemResponse[]

export function removeFromCart(items: Cart, kind: CosmeticKind): Cart {
  return items.filter((item) => item.kind !== kind)
}

export function addToCart(items: Cart, item: CosmeticItemResponse): Cart {
  return [...removeFromCart(items, item.kind), item]
}

/** Without the items that the viewer owns. Undefined if an item is neither owned nor for sale. */
export function cartTotal(
  items: Cart,
  ownedIds: ReadonlySet<string>,
  catalog: ShopCatalogResponse | undefined,
): number | undefined {
  let total = 0
  for (const { id } of items) {
    if (ownedIds.has(id)) continue
    const price = catalog?.items.find((item) => item.id === id)?.price_coins
    if (price === undefined) return undefined
    total += price
  }
  return total
}

/** The shop's items, then those that the viewer owns from elsewhere. */
export function fittingRoomItems(
  kind: CosmeticKind,
  catalog: ShopCatalogResponse,
  owned: readonly CosmeticItemResponse[],
): CosmeticItemResponse[] {
  // An owned item replaces the shop's item with the same id.
  const all = new Map([...catalog.items, ...owned].map((item) => [item.id, item]))
  return [...all.values()].filter((item) => item.kind === kind)
}
