/*
 * Shows a coin icon followed by the amount, formatted by `formatCoins`.
 */
import { CoinIcon } from '@/shared/ui/icons/coin-icon'
import { formatCoins } from './shop-labels'
import './shop-page.css'

export function ShopPrice({ coins }: { coins: number }) {
  return (
    <span className="price">
      <CoinIcon className="size-4" />
      {formatCoins(coins)}
    </span>
  )
}
