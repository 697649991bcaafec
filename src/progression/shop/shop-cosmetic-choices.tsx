import type { ComponentProps } from 'react'
import type { CosmeticItemResponse } from '@/shared/contracts/cosmetics.contract'
import { cosmeticRarities } from '../cosmetics/cosmetic-artwork'
import { CosmeticChoices } from '../cosmetics/cosmetic-choices'
import { ShopItemStatus } from './shop-price'
import { formatCoins, shopKindLabels } from './shop-words'

type ChoicesProps = ComponentProps<typeof CosmeticChoices<CosmeticItemResponse>>

interface ShopCosmeticChoicesProps extends Omit<ChoicesProps, 'describeItem' | 'renderStatus'> {
  ownedIds: ReadonlySet<string>
}

/** The picker with the shop's words: what a thing costs, or that the viewer has it. */
export function ShopCosmeticChoices({ ownedIds, ...props }: ShopCosmeticChoicesProps) {
  const describeItem = ({ id, kind, rarity, price_coins }: CosmeticItemResponse, index: number) =>
    [
      shopKindLabels[kind],
      cosmeticRarities.find((known) => known.id === rarity)?.label ?? 'Базовый',
      `вариант ${index + 1}`,
      ownedIds.has(id) ? 'Приобретено' : `${formatCoins(price_coins ?? 0)} монет`,
    ].join(', ')
  return (
    <CosmeticChoices
      {...props}
      describeItem={describeItem}
      renderStatus={({ id, price_coins }) => (
        <ShopItemStatus coins={price_coins} isOwned={ownedIds.has(id)} />
      )}
    />
  )
}
