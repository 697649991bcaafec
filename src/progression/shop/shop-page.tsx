import { useRef, useState } from 'react'
import { Link } from 'react-router'
import type { CosmeticItemResponse, CosmeticKind } from '@/shared/contracts/cosmetics.contract'
import { ResponsiveImage } from '@/shared/ui/images/responsive-image'
import { PageContainer } from '@/shared/ui/page-container'
import { RetryPanel } from '@/shared/ui/retry-panel'
import { type ChosenSet, withItem, withoutKind } from './chosen-set'
import { CategoryEmpty, CollectionLoading } from './collection-states'
import { FittingRoomDialog } from './fitting-room-dialog'
import { ShopItemGrid } from './shop-item-grid'
import { ShopRotationCountdown } from './shop-rotation-countdown'
import { nicknameOf, shopCategoryLabels } from './shop-words'
import { useShopAccount } from './use-shop-account'
import { useShopCollection } from './use-shop-collection'
import './shop-page.css'

const categories = Object.entries(shopCategoryLabels) as [CosmeticKind, string][]
const nothing: ChosenSet = []

/** The week's collection, and the fitting room over it. */
export function ShopPage() {
  const { query, snapshot, catalog } = useShopCollection()
  const account = useShopAccount()
  const { actorId } = account
  const { user, status } = account.auth
  /** Undefined as long as it isn't known who the viewer is. */
  const owner = status === 'loading' ? undefined : actorId
  const [category, setCategory] = useState<CosmeticKind | null>(null)
  const [activeKind, setActiveKind] = useState<CosmeticKind | null>(null)
  const [chosen, setChosen] = useState({ owner, items: nothing })
  const heading = useRef<HTMLHeadingElement>(null)
  /** What opened the fitting room, and gets the focus back when the viewer closes it. */
  const opener = useRef<HTMLElement>(null)
  const holdsFocus = useRef(false)

  // What was chosen before the viewer was known is theirs.
  if (chosen.owner === undefined && owner !== undefined) setChosen({ ...chosen, owner })
  // What one viewer has put together is not shown to the next one.
  const items = chosen.owner === owner ? chosen.items : nothing
  const choose = (next: ChosenSet) => setChosen({ owner, items: next })
  const select = (item: CosmeticItemResponse) => choose(withItem(items, item))

  function openFittingRoom(item: CosmeticItemResponse, element: HTMLElement) {
    opener.current = element
    holdsFocus.current = true
    select(item)
    setActiveKind(item.kind)
  }

  function closeFittingRoom() {
    holdsFocus.current = false
    setActiveKind(null)
  }

  function restoreFocus() {
    if (holdsFocus.current) return
    const target = opener.current?.isConnected ? opener.current : heading.current
    target?.focus({ preventScroll: true })
  }

  function drawCollection() {
    if (!catalog) {
      if (query.isFetching) return <CollectionLoading />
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
    if (isEmpty) return <CategoryEmpty />
    const owned = account.query.data?.items ?? []
    return (
      <ShopItemGrid
        items={catalog.items}
        kind={category}
        ownedIds={new Set(owned.flatMap(({ id, rarity }) => (rarity ? [id] : [])))}
        avatar={user?.avatar ?? null}
        name={nicknameOf(user)}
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
        {/* biome-ignore lint/a11y/useSemanticElements: a fieldset would have to be named by a legend */}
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
      {drawCollection()}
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
          onRemove={(kind) => choose(withoutKind(items, kind))}
          onSelect={select}
          onReset={() => choose(nothing)}
          onClose={closeFittingRoom}
          onRestoreFocus={restoreFocus}
          onComplete={() => {
            choose(nothing)
            closeFittingRoom()
          }}
        />
      )}
    </PageContainer>
  )
}
