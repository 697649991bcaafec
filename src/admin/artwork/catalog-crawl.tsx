/*
 * Shows the section bar with a button that requests the artwork sync, and reports how the request
 * went. The messages are derived from the mutation state of the shared request object. A failure
 * to read the jobs is shown apart from a failure to send the request.
 */
import { Images } from 'lucide-react'
import { ReadingProblem } from '../elements/reading-problem'
import { SectionBar } from '../elements/section-bar'
import { SyncJobRequestButton, useSyncJobRequest } from '../sync/sync-job-request'
import { mutationProblem } from '../use-admin-mutation'

const labels = {
  sending: 'Отправляем запрос…',
  requested: 'Обход каталога запрошен',
  request: 'Запросить обход каталога',
}

/** The section's head, from which TMDB can be searched for the whole catalogue again. */
export function CatalogCrawl() {
  // The button receives this same object; the state read here would otherwise belong to a
  // different request.
  const request = useSyncJobRequest('tmdb_artwork_sync')
  const { jobs, state } = request
  // Turns the mutation state into text to display, and a falsy result renders no alert. Success is
  // read from the state's status below, so the confirmation depends on the request and not on the
  // jobs query.
  const problem = mutationProblem(state)
  return (
    <>
      <SectionBar
        icon={Images}
        title="Постеры и баннеры"
        description="TMDB в приоритете. Если изображения нет, используется ZadList. Закреплённый выбор сохраняется при синхронизации."
      >
        <SyncJobRequestButton request={request} labels={labels} />
      </SectionBar>
      {problem && (
        <p role="alert" className="error mb-4">
          {problem}
        </p>
      )}
      {state.status === 'success' && (
        <p role="status" className="type-meta mb-4">
          Задание поставлено в очередь. Свежие записи повторно не загружаются.
        </p>
      )}
      <div className="mb-4 empty:hidden">
        <ReadingProblem query={jobs} message="Не удалось загрузить состояние синхронизации." />
      </div>
    </>
  )
}
