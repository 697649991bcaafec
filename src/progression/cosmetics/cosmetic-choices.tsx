/*
 * Shows a paged grid of cosmetics to pick from, with a rarity filter above it and page buttons
 * below. On each render the items are sorted, filtered and then cut down to one page; the state
 * holds just the chosen rarity and the page number. The selection comes in as a prop and clicks go
 * out through a callback, so pressing an item changes nothing here by itself.
 */
import { ChevronDown, ChevronLeft, ChevronRight } from 'lucide-react'
import { type CSSProperties, type ReactNode, useState } from 'react'
import { Button, PlainButton } from '@/shared/ui/controls/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuTrigger,
} from '@/shared/ui/overlays/dropdown-menu'
import { CosmeticArtwork, type DrawableCosmetic } from './cosmetic-artwork'
import { cosmeticRarities } from './rarities'
import './cosmetic-choices.css'

const pageSize = 6
/**
 * The filter's entry for no filtering. Its id must differ from the real rarity ids, because the
 * list is filtered unless the value equals it.
 */
const allRarities = { id: 'all', label: 'Все редкости', color: undefined }

/**
 * The position in the rarity list, from 0 for common to 4 for secret. An item without a rarity
 * gets -1, which puts it last and finds no colour when used as an index.
 */
const rankOf = ({ rarity }: DrawableCosmetic) =>
  cosmeticRarities.findIndex(({ id }) => id === rarity)

interface CosmeticChoicesProps<Item extends DrawableCosmetic> {
  /** All of the same kind. */
  items: readonly Item[]
  /**
   * With null, or an id that is not among the items, no item is pressed.
   */
  selectedId: string | null
  /** Shown before the filter. */
  toolbar?: ReactNode
  /** Shown below an item: its price, or that it is owned. */
  renderStatus: (item: Item) => ReactNode
  /** The accessible name of an item. `index` is its position in the filtered list. */
  describeItem: (item: Item, index: number) => string
  avatar: string | null
  name: string
  disabled: boolean
  onSelect: (item: Item) => void
}

/** The rarest first, six per page. */
export function CosmeticChoices<Item extends DrawableCosmetic>(props: CosmeticChoicesProps<Item>) {
  const { items, selectedId, avatar, name, disabled } = props
  // Sorting works in place, so the caller's array is copied first. The sort is stable: items of
  // equal rarity keep the order they came in.
  const sorted = [...items].sort((one, other) => rankOf(other) - rankOf(one))
  const [rarity, setRarity] = useState(allRarities.id)
  // The initialiser runs on the first render alone, so a later change of selection does not turn
  // the page. A missing item has position -1, which floors to page -1 and is raised to 0.
  const [storedPage, setPage] = useState(() => {
    const position = sorted.findIndex(({ id }) => id === selectedId)
    return Math.max(0, Math.floor(position / pageSize))
  })

  const filtered =
    rarity === allRarities.id ? sorted : sorted.filter((item) => item.rarity === rarity)
  const pageCount = Math.ceil(filtered.length / pageSize)
  // The stored page may lie past the end once the list gets shorter, so it is limited here on each
  // render. With 7 items there are 2 pages, and a stored page 2 becomes 1. An empty list has 0
  // pages, and the outer maximum turns -1 into 0.
  const page = Math.max(0, Math.min(storedPage, pageCount - 1))
  // Added to the index within the page to get the index in the filtered list: the third item of
  // the second page is 6 + 2 = 8.
  const first = page * pageSize
  // The page buttons wrap around. Adding the page count before taking the remainder avoids a
  // negative page: of 3 pages, the one before page 0 is (0 - 1 + 3) % 3 = 2.
  return (
    <div>
      <div className="pick-bar">
        {props.toolbar ?? <span />}
        <RarityFilter
          available={cosmeticRarities.filter(({ id }) => items.some((item) => item.rarity === id))}
          value={rarity}
          disabled={disabled}
          onChange={(value) => {
            setRarity(value)
            // The old page number belongs to the old list, so a new filter starts from its rarest
            // items.
            setPage(0)
          }}
        />
      </div>
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset would need a legend */}
      <div className="picks" role="group" aria-label="Предметы для комплекта">
        {filtered.slice(first, first + pageSize).map((item, index) => (
          <PlainButton
            key={item.id}
            className="shop-item aria-disabled:opacity-50"
            data-rarity={item.rarity ?? ''}
            style={{ '--rarity-color': cosmeticRarities[rankOf(item)]?.color } as CSSProperties}
            aria-label={props.describeItem(item, first + index)}
            aria-pressed={item.id === selectedId}
            disabled={disabled}
            onClick={() => props.onSelect(item)}
          >
            <CosmeticArtwork
              item={item}
              avatar={avatar}
              name={item.kind === 'name_color' ? 'Аа' : name}
            />
            <span className="shop-item-caption">{props.renderStatus(item)}</span>
          </PlainButton>
        ))}
      </div>
      {pageCount > 1 && (
        <nav className="pick-bar" aria-label="Страницы предметов">
          <Button
            variant="ghost"
            size="icon"
            aria-label="Предыдущие предметы"
            disabled={disabled}
            onClick={() => setPage((page - 1 + pageCount) % pageCount)}
          >
            <ChevronLeft className="icon" />
          </Button>
          <span aria-live="polite">
            {page + 1} / {pageCount}
          </span>
          <Button
            variant="ghost"
            size="icon"
            aria-label="Следующие предметы"
            disabled={disabled}
            onClick={() => setPage((page + 1) % pageCount)}
          >
            <ChevronRight className="icon" />
          </Button>
        </nav>
      )}
    </div>
  )
}

interface RarityFilterProps {
  /** From the most common to the rarest. */
  available: typeof cosmeticRarities
  value: string
  disabled: boolean
  onChange: (value: string) => void
}

function RarityFilter({ available, value, disabled, onChange }: RarityFilterProps) {
  // The id "all" is not among the available rarities, so the lookup misses and the fallback
  // supplies its label.
  const chosen = available.find(({ id }) => id === value) ?? allRarities
  // The rarities are reversed in a copy, which leaves the prop untouched and puts the rarest right
  // after the entry for all.
  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        <Button variant="ghost" size="sm" aria-label="Фильтр по редкости" disabled={disabled}>
          <span style={{ color: chosen.color }}>{chosen.label}</span>
          <ChevronDown className="icon icon-sm" />
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        <DropdownMenuRadioGroup value={value} onValueChange={onChange}>
          {[allRarities, ...[...available].reverse()].map(({ id, label, color }) => (
            <DropdownMenuRadioItem key={id} value={id} style={{ color }}>
              {label}
            </DropdownMenuRadioItem>
          ))}
        </DropdownMenuRadioGroup>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
