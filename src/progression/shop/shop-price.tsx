import { CoinIcon } from '@/shared/ui/coin-icon'
import { formatCoins } from './shop-words'
import '../cosmetics/shop-item.css'

export function ShopPrice({ coins }: { coins: number }) {
  return (
    <span className="price">
      <CoinIcon className="size-4" />
      {formatCoins(coins)}
    </span>
  )
}
