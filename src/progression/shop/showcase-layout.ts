import type { ShopItemResponse } from '@/shared/contracts/shop.contract'

type Ware = Pick<ShopItemResponse, 'kind' | 'rarity'>

const isSecret = ({ rarity }: Ware) => rarity === 'secret'

/** So many small things fill the room beside the last large one, wherever that comes to hang. */
const fillerCount = 8

/** Wares in their own order, but for large ones near the end: after those the wall would stay ragged. */
export function orderForShowcase<Item extends Ware>(wares: readonly Item[]): Item[] {
  const fillers = wares.filter((ware) => !isSecret(ware)).slice(-fillerCount)
  return [...wares.filter((ware) => !fillers.includes(ware)), ...fillers]
}

/** Cells of the wall. */
interface Plot {
  columns: number
  rows: number
}

/** Rare things take more room, and covers are wide. */
function ownPlot(ware: Ware): Plot {
  if (isSecret(ware)) return { columns: 2, rows: 2 }
  return { columns: ware.kind === 'cover' ? 2 : 1, rows: 1 }
}

/** Names and frames stand free on their ground: a wider one suits them better than a portrait. */
const widened = ['name_color', 'frame', 'avatar'] as const

/** Divides a wall of so many columns among things, so that its last row is full. */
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
