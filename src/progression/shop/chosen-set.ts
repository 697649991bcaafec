import type { CosmeticItemResponse, CosmeticKind } from '@/shared/contracts/cosmetics.contract'
import type { ShopCatalogResponse } from '@/shared/contracts/shop.contract'

/** What is being tried on: at most one thing of a kind, the last chosen at the end. */
export type ChosenSet = readonly CosmeticItemResponse[]

export function withoutKind(items: ChosenSet, kind: CosmeticKind): ChosenSet {
  return items.filter((item) => item.kind !== kind)
}

export function withItem(items: ChosenSet, item: CosmeticItemResponse): ChosenSet {
  return [...withoutKind(items, item.kind), item]
}

/** What the viewer would pay. Undefined when something is neither theirs nor on sale. */
export function priceOfSet(
  items: ChosenSet,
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
export function fittingChoices(
  kind: CosmeticKind,
  catalog: ShopCatalogResponse,
  owned: readonly CosmeticItemResponse[],
): CosmeticItemResponse[] {
  // Of two with one id the later one stands, in the place of the first.
  const all = new Map([...catalog.items, ...owned].map((item) => [item.id, item]))
  return [...all.values()].filter((item) => item.kind === kind)
}
