/*
 * Builds an accessible name from the kind, the rarity, a distinguishing text and either the owned
 * label or the price.
 */
import type { CosmeticItemResponse } from '@/shared/contracts/cosmetics.contract'
import { ownedLabel } from '../cosmetics/owned-badge'
import { cosmeticRarities } from '../cosmetics/rarities'
import { formatCoins, shopKindLabels } from './shop-labels'

/** An accessible name. `which` distinguishes items of the same kind. */
export function describeShopItem(
  { kind, rarity, price_coins }: CosmeticItemResponse,
  which: string,
  isOwned: boolean,
): string {
  // An unlisted rarity is read as the basic one, and a missing price as 0 coins.
  return [
    shopKindLabels[kind],
    cosmeticRarities.find(({ id }) => id === rarity)?.label ?? 'Базовый',
    which,
    isOwned ? ownedLabel : `${formatCoins(price_coins ?? 0)} монет`,
  ].join(', ')
}
