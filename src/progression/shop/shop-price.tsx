import { CoinIcon } from '@/shared/ui/coin-icon'
import { formatCoins } from './shop-words'

export function ShopPrice({ coins }: { coins: number }) {
  return (
    <span className="price">
      <CoinIcon className="size-4" />
      {formatCoins(coins)}
    </span>
  )
}
