/*
 * Draws the top of the video sources screen: a header with a button that requests a sync job, then
 * whatever the parent passes in, then a status block. One object from useSyncJobRequest drives
 * both ends: the button gets it whole, while the block reads its error, its sent flag and the
 * job's last result. The messages are separate conditions, so several can show at once, such as
 * the sent notice above the error of the previous run.
 */
import { clsx } from 'clsx'
import { Clapperboard, RefreshCw } from 'lucide-react'
import type { ReactNode } from 'react'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { AdminSectionHeader } from '../components/admin-section-header'
import { SyncJobRequestButton, useSyncJobRequest } from '../sync/sync-job-request'

const labels = {
  sending: 'Отправляем запрос…',
  requested: 'Повторная проверка запрошена',
  request: 'Проверить оба источника',
}

/**
 * The section's header, with a button that starts a check of all sources. The children are shown between it and the
 * status.
 */
export function VideoSourceCheck({ children }: { children: ReactNode }) {
  // Called here and not inside the button, because the status block needs the same request state.
  const action = useSyncJobRequest('player_catalog_sync')
  // `jobs` is the query, passed on for its load error. `job` is the single entry whose last
  // completion and last error are shown, and it can be absent.
  const { jobs, job, pending, errorText, isSent } = action
  return (
    <>
      <AdminSectionHeader
        icon={Clapperboard}
        title="Источники видео"
        description="Проверяем основной и запасной источники, включая VeoVeo для заблокированных тайтлов. Если нумерация не подтверждена, видео остаётся доступным, но серии не засчитываются в статистику карточки."
      >
        <SyncJobRequestButton
          action={action}
          labels={labels}
          className="px-11"
          icon={<RefreshCw className={clsx('icon absolute right-full mr-2', pending && 'spin')} />}
        />
      </AdminSectionHeader>
      {children}
      <div className="catalog-news">
        {errorText && (
          <p role="alert" className="error">
            Не удалось запустить проверку. Повторите запрос.
          </p>
        )}
        <QueryErrorAlert query={jobs} text="Не удалось загрузить состояние проверки." />
        {isSent && <p role="status">Запрос на повторную проверку отправлен.</p>}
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
