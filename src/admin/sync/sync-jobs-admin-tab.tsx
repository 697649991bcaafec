/*
 * Lists the sync jobs with a manual refresh and opens a confirmation before a reset. The query
 * feeds the cards, and a card hands its job name back through setSelectedJob, which mounts the
 * dialog. The dialog sends the request itself and clears the selection when it closes.
 */
import { clsx } from 'clsx'
import { LoaderCircle, RefreshCw } from 'lucide-react'
import { useState } from 'react'
import { describeError } from '@/shared/api/errors/error-messages'
import type { SyncJobName } from '@/shared/contracts/tables/sync-jobs'
import { Button } from '@/shared/ui/controls/button'
import { RetryAlert } from '@/shared/ui/feedback/retry-alert'
import { AdminSectionHeader } from '../components/admin-section-header'
import { SyncJobCard } from './sync-job-card'
import { SyncJobResetDialog } from './sync-job-reset-dialog'
import { useSyncJobs } from './sync-jobs-api'
import './sync.css'

export function SyncJobsAdminTab() {
  // Holds the name and not the job, so no copy of a job goes stale while the dialog is open. Null
  // means that no dialog is mounted.
  const [selectedJob, setSelectedJob] = useState<SyncJobName | null>(null)
  // An error hides the list even if older data is at hand. Any fetch, including the periodic one,
  // marks the refresh and reset buttons disabled, while the rows stay visible.
  const { data, error, isPending, isFetching, refetch } = useSyncJobs()
  return (
    <section>
      <AdminSectionHeader icon={RefreshCw} title="Синхронизация">
        <Button
          variant="outline"
          size="sm"
          aria-disabled={isFetching}
          onClick={() => void refetch()}
        >
          <RefreshCw className={clsx('icon', isFetching && 'spin')} />
          Обновить
        </Button>
      </AdminSectionHeader>
      {error && <RetryAlert message={describeError(error)} />}
      {isPending && (
        <p role="status" className="flex items-center gap-2 py-3 text-muted-foreground">
          <LoaderCircle className="icon spin" />
          Загрузка задач
        </p>
      )}
      {!error && data && (
        <ul>
          {data.jobs.map((job) => (
            <SyncJobCard
              key={job.job_name}
              job={job}
              disabled={isFetching}
              onReset={setSelectedJob}
            />
          ))}
        </ul>
      )}
      {selectedJob && (
        <SyncJobResetDialog
          jobName={selectedJob}
          // Nothing is reset on the basis of a stale list.
          unavailable={error !== null || isFetching}
          onClose={() => setSelectedJob(null)}
        />
      )}
    </section>
  )
}
