/*
 * Shows the week's items with a category filter and a countdown, and opens the fitting room for
 * the pressed item. The collection and the account come from their own hooks, while the page holds
 * the cart and passes it to the dialog with the functions that change it. The cart is stored with
 * its owner, so a change of account hides the selection without an effect that resets it. Closing
 * the dialog keeps the cart; completing an order or resetting empties it.
 */
import { useRef, useState } from 'react'
import { Link } from 'react-router'
import type { CosmeticItemResponse, CosmeticKind } from '@/shared/contracts/cosmetics.contract'
import { RetryPanel } from '@/shared/ui/feedback/retry-panel'
import { ResponsiveImage } from '@/shared/ui/images/responsive-image'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { addToCart, type Cart, removeFromCart } from './fitting-room-cart'
import { FittingRoomDialog } from './fitting-room-dialog'
import { ShopItemGrid } from './shop-item-grid'
import { previewNickname, shopCategoryLabels } from './shop-labels'
import { ShopRotationCountdown } from './shop-rotation-countdown'
import { EmptyShopCategory, ShopSkeleton } from './shop-skeleton'
import { useShopAccount } from './use-shop-account'
import { useShopCollection } from './use-shop-collection'
import './shop-page.css'

/**
 * `Object.entries` types its keys as plain strings, hence the cast. The buttons follow the order
 * in which the labels are declared.
 */
const categories = Object.entries(shopCategoryLabels) as [CosmeticKind, string][]
const emptyCart: Cart = []

/** The items of the week, and the fitting room. */
export function ShopPage() {
  const { query, snapshot, catalog } = useShopCollection()
  const account = useShopAccount()
  const { actorId } = account
  const { user, status } = account.auth
  /** Undefined while the session is loading. */
  const owner = status === 'loading' ? undefined : actorId
  // Null shows all categories.
  const [category, setCategory] = useState<CosmeticKind | null>(null)
  // Null while the fitting room is closed. This is separate from the category filter, so changing
  // the kind in the dialog leaves the grid as it is. The dialog is remounted when the account
  // changes, but stays open because this state lives here.
  const [activeKind, setActiveKind] = useState<CosmeticKind | null>(null)
  const [cart, setCart] = useState({ owner, items: emptyCart })
  const heading = useRef<HTMLHeadingElement>(null)
  // The pressed element, checked on closing to see whether it is still in the document.
  const opener = useRef<HTMLElement>(null)

  // A selection made while the session was loading belongs to the viewer.
  if (cart.owner === undefined && owner !== undefined) setCart({ ...cart, owner })
  // A cart of another owner reads as empty. Null is a guest and undefined a loading session, so
  // the two must stay distinct.
  const items = cart.owner === owner ? cart.items : emptyCart
  // Stores the current owner with the items; without it, the comparison above would hide the new
  // selection.
  const updateCart = (next: Cart) => setCart({ owner, items: next })
  const select = (item: CosmeticItemResponse) => updateCart(addToCart(items, item))

  // The item is in the cart by the time the dialog first renders, because React batches both
  // updates.
  function openFittingRoom(item: CosmeticItemResponse, element: HTMLElement) {
    opener.current = element
    select(item)
    setActiveKind(item.kind)
  }

  // The heading has a `tabIndex` of -1 so that it can take the focus here. `preventScroll` keeps
  // the page where it was.
  function closeFittingRoom() {
    setActiveKind(null)
    // After a rotation the element no longer exists.
    if (!opener.current?.isConnected) heading.current?.focus({ preventScroll: true })
  }

  function renderItems() {
    // Without a catalogue, a running request shows the skeleton, and the retry panel appears once
    // nothing is being fetched.
    if (!catalog) {
      if (query.isFetching) return <ShopSkeleton />
      return (
        <RetryPanel
          headingLevel="h2"
          title="Не удалось загрузить магазин"
          action="Попробовать ещё раз"
          variant="outline"
          onRetry={() => void query.refetch()}
        />
      )
    }
    const isEmpty = !catalog.items.some(({ kind }) => category === null || kind === category)
    if (isEmpty) return <EmptyShopCategory />
    // Empty for guests and until the inventory has loaded, so prices are shown until then. Items
    // without a rarity are left out of the owned ids below.
    const owned = account.query.data?.items ?? []
    return (
      <ShopItemGrid
        items={catalog.items}
        kind={category}
        ownedIds={new Set(owned.flatMap(({ id, rarity }) => (rarity ? [id] : [])))}
        avatar={user?.avatar ?? null}
        name={previewNickname(user)}
        onSelect={openFittingRoom}
      />
    )
  }

  return (
    <PageContainer>
      <header className="shop-head">
        <h1 ref={heading} tabIndex={-1} className="type-page">
          Магазин
        </h1>
        <nav className="tabs" aria-label="Разделы магазина">
          <Link to="/shop" aria-current="page">
            <ResponsiveImage
              src="/brand/shop-items.png"
              alt=""
              width={28}
              height={28}
              sizes="28px"
              loading="eager"
            />
            Предметы
          </Link>
        </nav>
      </header>
      <div className="shop-bar">
        {/* biome-ignore lint/a11y/useSemanticElements: a fieldset would need a legend */}
        <div className="tabs" role="group" aria-label="Категории предметов">
          <button type="button" aria-pressed={category === null} onClick={() => setCategory(null)}>
            Все
          </button>
          {categories.map(([kind, label]) => (
            <button
              key={kind}
              type="button"
              aria-pressed={category === kind}
              onClick={() => setCategory(kind)}
            >
              {label}
            </button>
          ))}
        </div>
        {snapshot ? (
          <ShopRotationCountdown
            receivedAt={snapshot.receivedAt}
            remainingAtReceipt={snapshot.remainingAtReceipt}
            expiresAt={snapshot.catalog.expires_at}
          />
        ) : (
          <span className="rotation" />
        )}
      </div>
      {renderItems()}
      {activeKind && (
        <FittingRoomDialog
          key={actorId ?? 'guest'}
          activeKind={activeKind}
          onKindChange={setActiveKind}
          catalogLoading={query.isFetching}
          onReloadCatalog={() => query.refetch()}
          items={items}
          catalog={catalog}
          account={account}
          onRemove={(kind) => updateCart(removeFromCart(items, kind))}
          onSelect={select}
          onReset={() => updateCart(emptyCart)}
          onClose={closeFittingRoom}
          onComplete={() => {
            // Clears the selection first, since closing alone would keep it for the next opening.
            updateCart(emptyCart)
            closeFittingRoom()
          }}
        />
      )}
    </PageContainer>
  )
}
