/*
 * Lets another section show a sync job and ask for its reset. useSyncJobRequest joins the job list
 * with the reset command for one name, and SyncJobRequestButton takes that whole result as its
 * action. The section calls the hook itself, so it can also show errorText and isSent outside the
 * button.
 */
import { type ReactNode, useState } from 'react'
import type { SyncJobName } from '@/shared/contracts/tables/sync-jobs'
import { Button } from '@/shared/ui/controls/button'
import { StableWidthLabel } from '@/shared/ui/controls/stable-width-label'
import { useSyncJobReset, useSyncJobs } from './sync-jobs-api'

/** The sync job that a section depends on, with a request to restart it. */
export function useSyncJobRequest(jobName: SyncJobName) {
  const jobs = useSyncJobs()
  const { pending, errorText, reset } = useSyncJobReset(jobName)
  const [isSent, setSent] = useState(false)
  // Undefined while the list isn't loaded and also when the list lacks this job. The button is
  // marked disabled in both cases.
  const job = jobs.isSuccess
    ? jobs.data.jobs.find(({ job_name }) => job_name === jobName)
    : undefined
  const request = () => {
    // Clears the mark of an earlier request, so that isSent describes the latest one. It stays
    // false if the reset fails, because the callback runs on success.
    setSent(false)
    void reset(() => setSent(true))
  }
  return { jobs, job, pending, errorText, isSent, request }
}

interface SyncJobRequestButtonProps {
  action: ReturnType<typeof useSyncJobRequest>
  labels: { request: string; sending: string; requested: string }
  className?: string
  /** Shown inside the label, before its text. */
  icon?: ReactNode
}

export function SyncJobRequestButton(props: SyncJobRequestButtonProps) {
  const { action, labels, className, icon } = props
  const { jobs, job, pending, request } = action
  // The sending text wins over the requested one, since the refetch may already report the reset
  // while the command is still pending.
  const isRequested = job?.reset_requested === true
  return (
    <Button
      variant="outline"
      className={className}
      aria-disabled={!job || isRequested || pending || jobs.isFetching}
      onClick={request}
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
