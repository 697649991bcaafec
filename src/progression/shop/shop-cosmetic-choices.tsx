/*
 * Adapts the shared cosmetics picker to the shop by supplying the description and status of its
 * items from the set of owned ids.
 */
import type { ComponentProps } from 'react'
import type { CosmeticItemResponse } from '@/shared/contracts/cosmetics.contract'
import { CosmeticChoices } from '../cosmetics/cosmetic-choices'
import { OwnedBadge } from '../cosmetics/owned-badge'
import { describeShopItem } from './describe-shop-item'
import { ShopPrice } from './shop-price'

/**
 * The picker is generic, so its props are taken for this one item type.
 */
type ChoicesProps = ComponentProps<typeof CosmeticChoices<CosmeticItemResponse>>

/**
 * The two omitted props are set here, so callers can't pass their own.
 */
interface ShopCosmeticChoicesProps extends Omit<ChoicesProps, 'describeItem' | 'renderStatus'> {
  ownedIds: ReadonlySet<string>
}

/** The cosmetics picker with prices. */
export function ShopCosmeticChoices({ ownedIds, ...props }: ShopCosmeticChoicesProps) {
  return (
    <CosmeticChoices
      {...props}
      describeItem={(item, index) =>
        describeShopItem(item, `вариант ${index + 1}`, ownedIds.has(item.id))
      }
      renderStatus={({ id, price_coins }) =>
        ownedIds.has(id) ? <OwnedBadge /> : <ShopPrice coins={price_coins ?? 0} />
      }
    />
  )
}
