import type { ReactNode } from 'react'
import type { SyncJobName } from '@/shared/contracts/tables/sync-jobs'
import { Button } from '@/shared/ui/button'
import { StableWidthLabel } from '@/shared/ui/stable-width-label'
import { useSyncJobReset, useSyncJobs } from './sync-jobs'

/** The one job that a section depends on, and the wish to have it begin anew. */
export function useSyncJobRequest(jobName: SyncJobName) {
  const jobs = useSyncJobs()
  const { state, pending, reset } = useSyncJobReset(jobName)
  const job = jobs.isSuccess
    ? jobs.data.jobs.find(({ job_name }) => job_name === jobName)
    : undefined
  return { jobs, job, state, pending, reset }
}

interface SyncJobRequestButtonProps {
  request: ReturnType<typeof useSyncJobRequest>
  labels: { request: string; sending: string; requested: string }
  className?: string
  /** Stands within the label, before its text. */
  icon?: ReactNode
}

export function SyncJobRequestButton(props: SyncJobRequestButtonProps) {
  const { request, labels, className, icon } = props
  const { jobs, job, pending, reset } = request
  const isRequested = job?.reset_requested === true
  return (
    <Button
      variant="outline"
      className={className}
      aria-disabled={!job || isRequested || pending || jobs.isFetching}
      onClick={() => void reset()}
    >
      <StableWidthLabel alternatives={Object.values(labels)}>
        <span className="relative">
          {icon}
          {pending ? labels.sending : isRequested ? labels.requested : labels.request}
        </span>
      </StableWidthLabel>
    </Button>
  )
}
