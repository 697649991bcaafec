import { Images } from 'lucide-react'
import { Button } from '@/shared/ui/button'
import { RetryAlert } from '@/shared/ui/retry-alert'
import { StableWidthLabel } from '@/shared/ui/stable-width-label'
import { SectionBar } from '../section-bar'
import { useSyncJobReset, useSyncJobs } from '../sync/sync-jobs'
import { mutationProblem } from '../use-admin-mutation'

const labels = {
  sending: 'Отправляем запрос…',
  requested: 'Обход каталога запрошен',
  request: 'Запросить обход каталога',
}

/** The section's head, from which TMDB can be searched for the whole catalogue again. */
export function CatalogCrawl() {
  const jobs = useSyncJobs()
  const { state, pending, reset } = useSyncJobReset('tmdb_artwork_sync')
  const job = jobs.isSuccess
    ? jobs.data.jobs.find(({ job_name }) => job_name === 'tmdb_artwork_sync')
    : undefined
  const isRequested = job?.reset_requested === true
  const problem = mutationProblem(state)
  return (
    <>
      <SectionBar
        icon={Images}
        title="Постеры и баннеры"
        description="TMDB в приоритете. Если изображения нет, используется ZadList. Закреплённый выбор сохраняется при синхронизации."
      >
        <Button
          variant="outline"
          disabled={!job || isRequested || pending || jobs.isFetching}
          onClick={() => void reset()}
        >
          <StableWidthLabel alternatives={Object.values(labels)}>
            {pending ? labels.sending : isRequested ? labels.requested : labels.request}
          </StableWidthLabel>
        </Button>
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
      {jobs.isError && (
        <div className="mb-4">
          <RetryAlert
            message="Не удалось загрузить состояние синхронизации."
            disabled={jobs.isFetching}
            onRetry={() => void jobs.refetch()}
          />
        </div>
      )}
    </>
  )
}
