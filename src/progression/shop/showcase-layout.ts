import type { ShopItemResponse } from '@/shared/contracts/shop.contract'

type ShopItem = Pick<ShopItemResponse, 'kind' | 'rarity'>

const isSecret = ({ rarity }: ShopItem) => rarity === 'secret'

/** Enough small items to fill the space beside the last large one. */
const fillerCount = 8

/** Keeps the order, but moves large items away from the end, where they would leave gaps. */
export function orderForShowcase<Item extends ShopItem>(items: readonly Item[]): Item[] {
  const fillers = items.filter((item) => !isSecret(item)).slice(-fillerCount)
  return [...items.filter((item) => !fillers.includes(item)), ...fillers]
}

/** Grid cells. */
interface Cell {
  columns: number
  rows: number
}

/** Rare items are larger, and covers are wide. */
function defaultCell(item: ShopItem): Cell {
  if (isSecret(item)) return { columns: 2, rows: 2 }
  return { columns: item.kind === 'cover' ? 2 : 1, rows: 1 }
}

/** The kinds to widen first: name colours and frames look better in a wide cell than avatars. */
const widened = ['name_color', 'frame', 'avatar'] as const

/** Distributes the items over the given number of columns, so that the last row is full. */
export function showcaseLayout(items: readonly ShopItem[], columns: number): Cell[] {
  const layout = items.map(defaultCell)
  const usedCells = layout.reduce((cells, cell) => cells + cell.columns * cell.rows, 0)
  let freeCells = (columns - (usedCells % columns)) % columns
  const widen = (by: number, mayWiden: (item: ShopItem) => boolean) => {
    for (const [index, item] of items.entries()) {
      const cell = layout[index]
      if (!cell || freeCells < by || isSecret(item) || !mayWiden(item)) continue
      cell.columns += by
      freeCells -= by
    }
  }
  for (const kind of widened) widen(1, (item) => item.kind === kind)
  widen(2, ({ kind }) => kind === 'cover')
  return layout
}
