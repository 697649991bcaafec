/*
 * Lists the episodes as the source numbers them, folded away under a summary with their count. The
 * query decides between three views: an alert on error, a loading text while there is no data, and
 * the table. It loads separately from the mapping rules, so either can fail alone.
 */
import { describeError } from '@/shared/api/errors/error-messages'
import type { VideoCatalogProvider } from '@/shared/contracts/admin-video-sources.contract'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { coordinateIdentityKey, usePlayerCatalogCoordinates } from './player-mappings-api'

interface SourceEpisodeTableProps {
  provider: VideoCatalogProvider
  catalogId: number
}

/** The source's own numbering, to which the mapping rules refer. */
export function SourceEpisodeTable({ provider, catalogId }: SourceEpisodeTableProps) {
  const query = usePlayerCatalogCoordinates(provider, catalogId)
  // Tested before the data, so an error replaces even a table that was loaded earlier.
  if (query.error)
    return (
      <QueryErrorAlert
        query={query}
        text={(error) => `Не удалось загрузить серии: ${describeError(error)}`}
      />
    )
  if (!query.data) return <p role="status">Загружаем серии источника…</p>
  // The fetch has already refused repeated coordinates, so the identity keys of these rows are
  // unique. A null release is shown as the common catalogue, and an unsupported episode stays in
  // the list with a note, so the count in the summary covers it too.
  const { items } = query.data
  return (
    <details>
      <summary>Серии источника ({items.length})</summary>
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: only a focusable element can be scrolled by keyboard */}
      <section className="table-wrap source-episodes" tabIndex={0} aria-label="Серии">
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
            {items.map((episode) => (
              <tr key={coordinateIdentityKey(episode)}>
                <td>{episode.release_id ?? 'Общий каталог'}</td>
                <td>{episode.season}</td>
                <td>{episode.episode}</td>
                <td>
                  {episode.title ?? 'Без названия'}
                  {!episode.supported && <span className="type-meta"> Формат недоступен</span>}
                </td>
              </tr>
            ))}
          </tbody>
        </table>
      </section>
    </details>
  )
}
