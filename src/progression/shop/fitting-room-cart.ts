import type { CosmeticItemResponse, CosmeticKind } from '@/shared/contracts/cosmetics.contract'
import type { ShopCatalogResponse } from '@/shared/contracts/shop.contract'

/** What is being tried on: at most one thing of a kind, the last chosen at the end. */
export type Cart = readonly CosmeticItemResponse[]

export function removeFromCart(items: Cart, kind: CosmeticKind): Cart {
  return items.filter((item) => item.kind !== kind)
}

export function addToCart(items: Cart, item: CosmeticItemResponse): Cart {
  return [...removeFromCart(items, item.kind), item]
}

/** What the viewer would pay. Undefined when something is neither theirs nor on sale. */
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

/** What there is to try on: the collection, and after it what the viewer has from elsewhere. */
export function fittingRoomItems(
  kind: CosmeticKind,
  catalog: ShopCatalogResponse,
  owned: readonly CosmeticItemResponse[],
): CosmeticItemResponse[] {
  // Of two with one id the later one stands, in the place of the first.
  const all = new Map([...catalog.items, ...owned].map((item) => [item.id, item]))
  return [...all.values()].filter((item) => item.kind === kind)
}
