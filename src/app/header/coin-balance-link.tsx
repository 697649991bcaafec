/*
 * Shows the viewer's coin balance as a link to the shop, for both the header and the mobile menu.
 */
import { Link } from 'react-router'
import { CoinIcon } from '@/shared/ui/icons/coin-icon'
import { formatRuNumber } from '@/shared/ui/text/format-number'
import { russianPlural } from '@/shared/ui/text/russian-plural'

const coins = { one: 'монета', few: 'монеты', many: 'монет' }

interface CoinBalanceLinkProps {
  balance: number
  /**
   * Called on a click, before the address changes. The mobile menu closes itself with it.
   */
  onNavigate?: (() => void) | undefined
}

export function CoinBalanceLink({ balance, onNavigate }: CoinBalanceLinkProps) {
  const amount = formatRuNumber(balance)
  // The form depends on the number itself, not on its formatted text: 1 монета, 3 монеты, 5 монет.
  const noun = russianPlural(balance, coins)
  const label = `Баланс: ${amount} ${noun}. Открыть магазин`
  return (
    <Link to="/shop" className="coins num" title={label} aria-label={label} onClick={onNavigate}>
      <CoinIcon className="size-5" />
      {amount}
      {/* Only phones show the noun, because the link is in the mobile menu there. */}
      <span className="-ml-1 sm:hidden">{noun}</span>
    </Link>
  )
}
