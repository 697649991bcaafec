/*
 * Renders the section header and lets an administrator request the artwork sync job. One request
 * object drives the button, the error text and the confirmation, while its jobs query reports
 * separately when the sync state can't be loaded.
 */
import { Images } from 'lucide-react'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { AdminSectionHeader } from '../components/admin-section-header'
import { SyncJobRequestButton, useSyncJobRequest } from '../sync/sync-job-request'

const labels = {
  sending: 'Отправляем запрос…',
  requested: 'Обход каталога запрошен',
  request: 'Запросить обход каталога',
}

/** The section's header, with a button that starts the artwork sync for the whole catalogue. */
export function ArtworkSync() {
  // Called once and shared with the button, so the messages below describe the request that this
  // button sent. A second call would not be tied to it.
  const action = useSyncJobRequest('tmdb_artwork_sync')
  const { jobs, errorText, isSent } = action
  // The wrapper of the query alert is hidden while empty, so its margin leaves no gap when there
  // is nothing to report.
  return (
    <>
      <AdminSectionHeader
        icon={Images}
        title="Постеры и баннеры"
        description="TMDB в приоритете. Если изображения нет, используется ZadList. Закреплённый выбор сохраняется при синхронизации."
      >
        <SyncJobRequestButton action={action} labels={labels} />
      </AdminSectionHeader>
      {errorText && (
        <p role="alert" className="error mb-4">
          {errorText}
        </p>
      )}
      {isSent && (
        <p role="status" className="type-meta mb-4">
          Задание поставлено в очередь. Свежие записи повторно не загружаются.
        </p>
      )}
      <div className="mb-4 empty:hidden">
        <QueryErrorAlert query={jobs} text="Не удалось загрузить состояние синхронизации." />
      </div>
    </>
  )
}
