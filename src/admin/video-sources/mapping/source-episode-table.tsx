import { useVirtualizer } from '@tanstack/react-virtual'
import { useRef } from 'react'
import type {
  PlayerCatalogCoordinateResponse,
  VideoCatalogProvider,
} from '@/shared/contracts/admin-video-sources.contract'
import { ReadingProblem } from '../../elements/reading-problem'
import { usePlayerCatalogCoordinates } from './player-mapping-queries'
import { coordinateIdentityKey } from './player-mappings-api'

/** Of a row with a title in one line, in pixels. */
const usualRowHeight = 48

/** So many rows are all drawn: then the browser's own search finds them. */
const mostRows = 1000

interface SourceEpisodeTableProps {
  provider: VideoCatalogProvider
  catalogId: number
}

/** What the source has, by its own numbers: the rules are written by it. */
export function SourceEpisodeTable({ provider, catalogId }: SourceEpisodeTableProps) {
  const query = usePlayerCatalogCoordinates(provider, catalogId)
  if (query.error) return <ReadingProblem query={query} lead="Не удалось загрузить серии" />
  if (!query.data) return <p role="status">Загружаем серии источника…</p>
  const { items } = query.data
  return (
    <details>
      <summary>Серии источника ({items.length})</summary>
      <SourceEpisodes items={items} />
    </details>
  )
}

/** Of a series with thousands of rows only those in sight are drawn. */
function SourceEpisodes({ items }: { items: readonly PlayerCatalogCoordinateResponse[] }) {
  const scroller = useRef<HTMLDivElement>(null)
  const rows = useVirtualizer({
    count: items.length,
    getScrollElement: () => scroller.current,
    estimateSize: () => usualRowHeight,
    overscan: items.length > mostRows ? 6 : items.length,
  })
  const shown = rows.getVirtualItems()
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: by keys it can only be scrolled when it has the focus
    <section ref={scroller} className="table-wrap source-episodes" tabIndex={0} aria-label="Серии">
      <table className="table" aria-rowcount={items.length + 1}>
        <thead>
          <tr aria-rowindex={1}>
            <th scope="col">Релиз</th>
            <th scope="col">Сезон</th>
            <th scope="col">Серия</th>
            <th scope="col">Название</th>
          </tr>
        </thead>
        <tbody>
          <Gap height={shown[0]?.start ?? 0} />
          {shown.map(({ index }) => {
            const episode = items[index]
            return (
              episode && (
                <tr
                  key={coordinateIdentityKey(episode)}
                  ref={rows.measureElement}
                  data-index={index}
                  aria-rowindex={index + 2}
                >
                  <td>{episode.release_id ?? 'Общий каталог'}</td>
                  <td>{episode.season}</td>
                  <td>{episode.episode}</td>
                  <td>
                    {episode.title ?? 'Без названия'}
                    {!episode.supported && <span className="type-meta"> Формат недоступен</span>}
                  </td>
                </tr>
              )
            )
          })}
          <Gap height={rows.getTotalSize() - (shown.at(-1)?.end ?? 0)} />
        </tbody>
      </table>
    </section>
  )
}

/** Stands for the rows that are out of sight. */
function Gap({ height }: { height: number }) {
  return height > 0 && <tr style={{ height }} />
}
