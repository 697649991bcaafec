/*
 * Lays out the shop's items as buttons in a grid that has a separate arrangement for two, four and
 * six columns. The items are filtered, then ordered, then measured, and the cells are matched to
 * them by index. The sizes reach the style sheet as custom properties, and a press is reported to
 * the parent, which owns the selection.
 */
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
  /** Null for all categories. */
  kind: CosmeticKind | null
  /**
   * Decides between the owned badge and the price, and is also passed to the button's label.
   */
  ownedIds: ReadonlySet<string>
  /** Shown in frames and name colours. */
  avatar: string | null
  name: string
  /** Also gets the pressed element. */
  onSelect: (item: ShopItemResponse, element: HTMLElement) => void
}

/** A grid without gaps, in which rare items are larger. */
export function ShopItemGrid(props: ShopItemGridProps) {
  const { kind, ownedIds, avatar, name, onSelect } = props
  // Filter before ordering, because the last eight non-secret items of the visible list become its
  // end. With ten items of which the tenth is secret, the order becomes 1, 10, 2 to 9. The layouts
  // below must get this same list, or the indexes would not match.
  const items = orderForShowcase(props.items.filter((item) => !kind || item.kind === kind))
  // The style sheet picks the layout for its number of columns.
  const [phone, tablet, desktop] = [2, 4, 6].map((columns) => showcaseLayout(items, columns))
  return (
    <div className="wares">
      <ul>
        {items.map((item, index) => {
          // Three covers, for example, span 2, 2 and 2 columns in the two- and six-column layouts,
          // but 4, 2 and 2 in the four-column one. Rows can come from any layout, because only
          // widths are adjusted.
          const cellStyle = {
            '--in-2': phone?.[index]?.columns,
            '--in-4': tablet?.[index]?.columns,
            '--in-6': desktop?.[index]?.columns,
            '--rows': desktop?.[index]?.rows,
          }
          const isOwned = ownedIds.has(item.id)
          // Undefined for a rarity that is not in the table, and the custom property is then left
          // out.
          const color = cosmeticRarities.find(({ id }) => id === item.rarity)?.color
          return (
            <li key={item.id} style={cellStyle as CSSProperties}>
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
