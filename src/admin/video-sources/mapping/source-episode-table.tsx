import type { VideoCatalogProvider } from '@/shared/contracts/admin-video-sources.contract'
import { ReadingProblem } from '../../elements/reading-problem'
import { usePlayerCatalogCoordinates } from './player-mapping-queries'
import { coordinateIdentityKey } from './player-mappings-api'

interface SourceEpisodeTableProps {
  provider: VideoCatalogProvider
  catalogId: number
}

/** What the source has, by its own numbers: the rules are written by it. */
export function SourceEpisodeTable({ provider, catalogId }: SourceEpisodeTableProps) {
  const query = usePlayerCatalogCoordinates(provider, catalogId)
  if (query.error) return <ReadingProblem query={query} lead="Не удалось загрузить серии" />
  if (!query.data) return <p role="status">Загружаем серии источника…</p>
  return (
    <details>
      <summary>Серии источника ({query.data.items.length})</summary>
      <div className="table-wrap source-episodes">
        <table className="table">
          <thead>
            <tr>
              <th scope="col">Релиз</th>
              <th scope="col">Сезон</th>
              <th scope="col">Серия</th>
              <th scope="col">Название</th>
            </tr>
          </thead>
          <tbody>
            {query.data.items.map((coordinate) => (
              <tr key={coordinateIdentityKey(coordinate)}>
                <td>{coordinate.release_id ?? 'Общий каталог'}</td>
                <td>{coordinate.season}</td>
                <td>{coordinate.episode}</td>
                <td>
                  {coordinate.title ?? 'Без названия'}
                  {!coordinate.supported && <span className="type-meta"> Формат недоступен</span>}
                </td>
              </tr>
            ))}
          </tbody>
        </table>
      </div>
    </details>
  )
}
