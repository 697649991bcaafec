/*
 * Shows one sync job as a list item with its status, its last start and end, its last error and a
 * reset button. The card holds no state and sends no request: a click passes the job name to
 * onReset, and the parent decides what follows. The status goes through a lookup table that gives
 * the badge its text, icon and colours.
 */
import { clsx } from 'clsx'
import {
  CircleAlert,
  CircleCheck,
  CircleDashed,
  LoaderCircle,
  Pause,
  RotateCcw,
} from 'lucide-react'
import type { SyncJobResponse, SyncJobStatus } from '@/shared/contracts/admin-sync.contract'
import { type SyncJobName, syncJobLabels } from '@/shared/contracts/tables/sync-jobs'
import { Button } from '@/shared/ui/controls/button'
import { shortDateTime } from '../components/short-date-time'

interface SyncJobCardProps {
  job: SyncJobResponse
  disabled: boolean
  onReset: (jobName: SyncJobName) => void
}

export function SyncJobCard({ job, disabled, onReset }: SyncJobCardProps) {
  // The last error is shown whenever there is one, whatever the status, so a running job can still
  // display it. A requested reset adds a note and marks the button disabled, even when the parent
  // allows resets.
  const { job_name, reset_requested, last_status, last_error } = job
  return (
    <li className="sync-job">
      <div>
        <h3 className="type-card">{syncJobLabels[job_name]}</h3>
        <SyncJobStatusBadge status={last_status} />
        {reset_requested && (
          <p role="status" className="type-meta">
            Сброс запрошен
          </p>
        )}
      </div>
      <dl>
        <div>
          <dt>Запущена</dt>
          <dd>{formatSyncJobTime(job.last_started_at)}</dd>
        </div>
        <div>
          <dt>Завершена</dt>
          <dd>{formatSyncJobTime(job.last_completed_at)}</dd>
        </div>
      </dl>
      <Button
        variant="ghost"
        size="sm"
        aria-disabled={disabled || reset_requested}
        onClick={() => onReset(job_name)}
      >
        <RotateCcw className="icon" />
        Сбросить
      </Button>
      {last_error && (
        <div className="sync-job-error">
          <CircleAlert className="icon icon-sm" />
          <code>{last_error}</code>
        </div>
      )}
    </li>
  )
}

/**
 * Keyed by the status values of the contract, so a new status needs an entry here before
 * SyncJobStatusBadge can look it up.
 */
const syncJobStatusBadges = {
  running: {
    label: 'выполняется',
    Icon: LoaderCircle,
    tone: 'bg-warning/12 text-warning',
    spins: true,
  },
  paused: {
    label: 'приостановлена',
    Icon: Pause,
    tone: 'bg-announce/12 text-announce',
    spins: false,
  },
  failed: {
    label: 'ошибка',
    Icon: CircleAlert,
    tone: 'bg-destructive-tint text-destructive',
    spins: false,
  },
  completed: {
    label: 'завершена',
    Icon: CircleCheck,
    tone: 'bg-success/12 text-success',
    spins: false,
  },
} as const
/**
 * Stands in for a null status. It has the same fields as the table entries, so the badge needs no
 * separate branch.
 */
const withoutStatus = { label: 'нет статуса', Icon: CircleDashed, tone: '', spins: false }

/**
 * A running job gets the classes "chip bg-warning/12 text-warning" and a spinning icon. For null
 * the tone is empty and spins is false, and clsx drops both, which leaves a plain "chip".
 */
function SyncJobStatusBadge({ status }: { status: SyncJobStatus | null }) {
  const { label, Icon, tone, spins } = status ? syncJobStatusBadges[status] : withoutStatus
  return (
    <span className={clsx('chip', tone)}>
      <Icon className={clsx('icon icon-xs', spins && 'spin')} />
      {label}
    </span>
  )
}

/**
 * A null time, as for a job without a recorded start or end, becomes a dash. Without this check
 * new Date(null) would give the start of 1970.
 */
function formatSyncJobTime(time: string | null): string {
  return time ? shortDateTime.format(new Date(time)) : '—'
}
