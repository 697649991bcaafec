/*
 * Renders the section head with a button that requests a new check of the video catalogues, then
 * the children, then messages on how things went. Two sources feed it: the list of jobs tells
 * whether a check is already requested and how the last one ended, while the reset hook tells how
 * the request sent from here is doing. Both must be idle, and the job known, before the button
 * accepts a click.
 */
import { Clapperboard, RefreshCw } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from '@/shared/ui/button'
import { mergeClassNames } from '@/shared/ui/class-names'
import { RetryAlert } from '@/shared/ui/retry-alert'
import { StableWidthLabel } from '@/shared/ui/stable-width-label'
import { SectionBar } from '../section-bar'
import { useSyncJobReset, useSyncJobs } from '../sync/sync-jobs'

/**
 * All of these texts go to StableWidthLabel as alternatives, so a text added here is taken into
 * account there as well.
 */
const labels = {
  sending: 'Отправляем запрос…',
  requested: 'Повторная проверка запрошена',
  request: 'Проверить оба источника',
}

/** The section's head: from here all sources are checked anew. The children stand between it and the news. */
export function CatalogCheck({ children }: { children: ReactNode }) {
  const jobs = useSyncJobs()
  const { state, pending, reset } = useSyncJobReset('player_catalog_sync')
  // Undefined until the list is read successfully, and also when the list holds no job of this
  // name. Either way the button stays blocked and the lines about the last check are left out.
  const job = jobs.isSuccess
    ? jobs.data.jobs.find(({ job_name }) => job_name === 'player_catalog_sync')
    : undefined
  const isRequested = job?.reset_requested === true
  // The click handler tests this value itself, since aria-disabled alone stops no click. With
  // reset_requested true and nothing pending, the label says that the check is requested; while a
  // request is pending, the sending text wins over it.
  const isBlocked = !job || isRequested || pending || jobs.isFetching
  return (
    <>
      <SectionBar
        icon={Clapperboard}
        title="Источники видео"
        description="Проверяем основной и запасной источники, включая VeoVeo для заблокированных тайтлов. Если нумерация не подтверждена, видео остаётся доступным, но серии не засчитываются в статистику карточки."
      >
        <Button
          variant="outline"
          className="px-11"
          // The list of jobs is read again every half a minute; the button keeps the focus meanwhile.
          aria-disabled={isBlocked}
          onClick={() => !isBlocked && void reset()}
        >
          <StableWidthLabel alternatives={Object.values(labels)}>
            <span className="relative">
              <RefreshCw
                className={mergeClassNames('icon absolute right-full mr-2', pending && 'spin')}
              />
              {pending ? labels.sending : isRequested ? labels.requested : labels.request}
            </span>
          </StableWidthLabel>
        </Button>
      </SectionBar>
      {children}
      <div className="catalog-news">
        {state.status === 'error' && (
          <p role="alert" className="error">
            Не удалось запустить проверку. Повторите запрос.
          </p>
        )}
        {jobs.isError && (
          <RetryAlert
            message="Не удалось загрузить состояние проверки."
            disabled={jobs.isFetching}
            onRetry={() => void jobs.refetch()}
          />
        )}
        {state.status === 'success' && <p role="status">Запрос на повторную проверку отправлен.</p>}
        {job?.last_completed_at && (
          <p className="type-meta">
            Последняя полная проверка: {new Date(job.last_completed_at).toLocaleString('ru-RU')}
          </p>
        )}
        {job?.last_error && (
          <p role="alert" className="error">
            Последняя проверка завершилась с ошибкой. Можно запросить повторную проверку.
          </p>
        )}
      </div>
    </>
  )
}
