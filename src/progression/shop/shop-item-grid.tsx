import type { CSSProperties } from 'react'
import type { CosmeticKind } from '@/shared/contracts/cosmetics.contract'
import type { ShopItemResponse } from '@/shared/contracts/shop.contract'
import { profileCosmeticsConfig } from '@/shared/contracts/tables/profiles'
import { CosmeticArtwork } from '../cosmetics/cosmetic-artwork'
import { OwnedBadge } from '../cosmetics/owned-badge'
import { cosmeticRarities } from '../cosmetics/rarities'
import { describeShopItem } from './describe-shop-item'
import { ShopPrice } from './shop-price'
import { orderForShowcase, showcaseLayout } from './showcase-layout'

interface ShopItemGridProps {
  items: readonly ShopItemResponse[]
  /** The category; without one, everything is shown. */
  kind: CosmeticKind | null
  ownedIds: ReadonlySet<string>
  /** What frames are laid around, and what colours are tried on. */
  avatar: string | null
  name: string
  /** Tells which element was pressed, too. */
  onSelect: (item: ShopItemResponse, element: HTMLElement) => void
}

/** The collection as a wall without gaps, on which rare things take more room. */
export function ShopItemGrid(props: ShopItemGridProps) {
  const { kind, ownedIds, avatar, name, onSelect } = props
  const items = orderForShowcase(props.items.filter((item) => !kind || item.kind === kind))
  // The style sheet knows how wide the wall is, and takes the plot for it.
  const [phone, tablet, desktop] = [2, 4, 6].map((columns) => showcaseLayout(items, columns))
  return (
    <div className="wares">
      <ul>
        {items.map((item, index) => {
          const plot = {
            '--in-2': phone?.[index]?.columns,
            '--in-4': tablet?.[index]?.columns,
            '--in-6': desktop?.[index]?.columns,
            '--rows': desktop?.[index]?.rows,
          }
          const isOwned = ownedIds.has(item.id)
          const color = cosmeticRarities.find(({ id }) => id === item.rarity)?.color
          return (
            <li key={item.id} style={plot as CSSProperties}>
              <button
                type="button"
                className="shop-item"
                data-rarity={item.rarity}
                style={{ '--rarity-color': color } as CSSProperties}
                aria-label={describeShopItem(item, item.name, isOwned)}
                onClick={({ currentTarget }) => onSelect(item, currentTarget)}
              >
                <CosmeticArtwork
                  item={item}
                  avatar={avatar ?? profileCosmeticsConfig.defaultAvatar}
                  name={name}
                />
                <span className="shop-item-caption">
                  <span className="shop-item-name truncate">{item.name}</span>
                  {isOwned ? (
                    <OwnedBadge className="text-muted-foreground" />
                  ) : (
                    <ShopPrice coins={item.price_coins} />
                  )}
                </span>
              </button>
            </li>
          )
        })}
      </ul>
    </div>
  )
}
