import { CoinIcon } from '@/shared/ui/coin-icon'
import { formatCoins } from './shop-words'
import './shop-page.css'

export function ShopPrice({ coins }: { coins: number }) {
  return (
    <span className="price">
      <CoinIcon className="size-4" />
      {formatCoins(coins)}
    </span>
  )
}
