import type { ShopItemResponse } from '@/shared/contracts/shop.contract'

type Ware = Pick<ShopItemResponse, 'kind' | 'rarity'>

const isSecret = ({ rarity }: Ware) => rarity === 'secret'

/** Enough small items to fill the space beside the last large one. */
const fillerCount = 8

/** Keeps the order, but moves large items away from the end, where they would leave gaps. */
export function orderForShowcase<Item extends Ware>(wares: readonly Item[]): Item[] {
  const fillers = wares.filter((ware) => !isSecret(ware)).slice(-fillerCount)
  return [...wares.filter((ware) => !fillers.includes(ware)), ...fillers]
}

/** Grid cells. */
interface Plot {
  columns: number
  rows: number
}

/** Rare items are larger, and covers are wide. */
function ownPlot(ware: Ware): Plot {
  if (isSecret(ware)) return { columns: 2, rows: 2 }
  return { columns: ware.kind === 'cover' ? 2 : 1, rows: 1 }
}

/** The kinds to widen first: name colours and frames look better in a wide cell than avatars. */
const widened = ['name_color', 'frame', 'avatar'] as const

/** Distributes the items over the given number of columns, so that the last row is full. */
export function showcaseLayout(wares: readonly Ware[], columns: number): Plot[] {
  const plots = wares.map(ownPlot)
  const taken = plots.reduce((cells, plot) => cells + plot.columns * plot.rows, 0)
  let free = (columns - (taken % columns)) % columns
  const widen = (by: number, mayWiden: (ware: Ware) => boolean) => {
    for (const [index, ware] of wares.entries()) {
      const plot = plots[index]
      if (!plot || free < by || isSecret(ware) || !mayWiden(ware)) continue
      plot.columns += by
      free -= by
    }
  }
  for (const kind of widened) widen(1, (ware) => ware.kind === kind)
  widen(2, ({ kind }) => kind === 'cover')
  return plots
}
