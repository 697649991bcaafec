/*
 * Renders the foot of the fitting room: the total, a reset button and one action that depends on
 * the account. A guest with a selection gets a sign-in link, a failed account or a set that can't
 * be priced gets a message, and otherwise there is a button to buy or wear the set. The checks are
 * derived on each render from the account, the inventory query and the total, and checkout sends
 * the order through the account's execute.
 */
import { useRef } from 'react'
import { Link, useLocation } from 'react-router'
import type { ShopCatalogResponse } from '@/shared/contracts/shop.contract'
import { Button } from '@/shared/ui/controls/button'
import { StableWidthLabel } from '@/shared/ui/controls/stable-width-label'
import { signInPathFrom } from '@/shared/urls/sign-in-redirect'
import { type Cart, cartTotal } from './fitting-room-cart'
import { formatCoins } from './shop-labels'
import { ShopPrice } from './shop-price'
import type { ShopAccount } from './use-shop-account'

const labels = {
  guest: 'Купить комплект',
  pending: 'Применяем…',
  buy: 'Купить комплект и надеть',
  wear: 'Надеть комплект',
}

interface FittingRoomCheckoutProps {
  items: Cart
  ownedIds: ReadonlySet<string>
  catalog: ShopCatalogResponse | undefined
  account: ShopAccount
  onReset: () => void
  onComplete: () => void
}

/** The total, with the button that buys the items and equips them. */
export function FittingRoomCheckout(props: FittingRoomCheckoutProps) {
  const { items, catalog, account } = props
  const signInPath = signInPathFrom(useLocation())
  const { query, pending, execute } = account
  const { status, user } = account.auth
  const total = cartTotal(items, props.ownedIds, catalog)
  // A refetch counts as not ready too, because the owned items decide the total.
  const isReady = user !== null && query.isSuccess && !query.isFetching
  const isEmpty = items.length === 0
  // A total of 500 with a balance of 350 leaves 150 missing. Zero or less means that the balance
  // is enough. While the total is unknown this is 0, so it says nothing by itself.
  const missing = isReady && total !== undefined ? total - user.coin_balance : 0
  const canReset = !pending && !isEmpty
  const canBuy = isReady && canReset && missing <= 0
  /** An idempotency key: repeating a checkout whose response was lost doesn't charge the viewer twice. */
  const lastCheckout = useRef<{ identity: string; id: string }>(null)

  function checkout() {
    // The button is only marked with aria-disabled, which doesn't block clicks, so the conditions
    // are enforced here.
    if (!canBuy || !catalog || total === undefined) return
    // Sorted, so that the same items chosen in another order have the same identity.
    const cosmetic_ids = items.map(({ id }) => id).sort()
    const { starts_at } = catalog
    const identity = JSON.stringify([user.id, starts_at, cosmetic_ids])
    // A new id is made only when the user, the catalog's start or the items differ from the last
    // attempt. Pressing again after a failure sends the old id.
    if (lastCheckout.current?.identity !== identity) {
      lastCheckout.current = { identity, id: crypto.randomUUID() }
    }
    const checkout_id = lastCheckout.current.id
    void execute({ user_id: user.id, checkout_id, cosmetic_ids, starts_at }, props.onComplete)
  }

  function reset() {
    // The same set put together again after a reset counts as a new checkout.
    lastCheckout.current = null
    props.onReset()
  }

  function actionLabel() {
    if (status === 'guest') return labels.guest
    if (pending) return labels.pending
    // A total of 0 leaves nothing to pay, so the label only offers to wear the set.
    return total ? labels.buy : labels.wear
  }

  function renderAction() {
    const label = (
      <StableWidthLabel alternatives={Object.values(labels)}>{actionLabel()}</StableWidthLabel>
    )
    // With nothing selected a guest falls through to the disabled button.
    if (status === 'guest' && !isEmpty) {
      return (
        <Button asChild>
          <Link to={signInPath}>{label}</Link>
        </Button>
      )
    }
    if (status === 'error') return <p>Не удалось загрузить аккаунт. Обнови страницу.</p>
    // Waits for the inventory, because until it is loaded an owned item that isn't on sale has no
    // price and would be reported as unavailable.
    if (isReady && (!catalog || total === undefined)) {
      return <p role="status">Витрина обновилась. Убери недоступные предметы или выбери новые.</p>
    }
    return (
      <Button aria-disabled={!canBuy} onClick={checkout}>
        {label}
      </Button>
    )
  }

  // Without the inventory it isn't known what is already owned, so the total and the purchase give
  // way to a retry.
  if (user && query.isError) {
    return (
      <div className="till">
        <Button
          variant="outline"
          aria-disabled={query.isFetching}
          onClick={() => void query.refetch()}
        >
          Загрузить инвентарь ещё раз
        </Button>
      </div>
    )
  }
  return (
    <div className="till">
      <p>
        Итого
        {user && !isReady ? (
          <b>Загрузка…</b>
        ) : total === undefined ? (
          <b>Недоступно</b>
        ) : (
          <ShopPrice coins={total} />
        )}
        {missing > 0 && <span className="hint">Не хватает {formatCoins(missing)}</span>}
      </p>
      <Button variant="outline" aria-disabled={!canReset} onClick={reset}>
        Сбросить
      </Button>
      {renderAction()}
    </div>
  )
}
