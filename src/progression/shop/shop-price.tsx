import { Check } from 'lucide-react'
import { CoinIcon } from '@/shared/ui/coin-icon'
import { formatCoins } from './shop-words'

export function ShopPrice({ coins }: { coins: number }) {
  return (
    <span className="price">
      <CoinIcon />
      {formatCoins(coins)}
    </span>
  )
}

/** What stands under a thing: its price, or that the viewer has it. */
export function ShopItemStatus({ coins, isOwned }: { coins: number | null; isOwned: boolean }) {
  if (!isOwned) return <ShopPrice coins={coins ?? 0} />
  return (
    <span className="price text-muted-foreground">
      <Check className="icon icon-sm" />
      Приобретено
    </span>
  )
}
