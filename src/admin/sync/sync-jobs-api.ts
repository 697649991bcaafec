/*
 * Reads the sync jobs and requests their resets, with a hook for each. The reset refreshes the
 * same query key that the list uses, so components that show the list see the new state before the
 * success callback runs.
 */
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { encodePathSegment } from '@/shared/api/http/path-segment'
import { withoutCache } from '@/shared/api/http/request-options'
import { adminKeys } from '@/shared/api/queries/query-keys'
import {
  type SyncJobListResponse,
  validateSyncJobList,
} from '@/shared/contracts/admin-sync.contract'
import type { SyncJobName } from '@/shared/contracts/tables/sync-jobs'
import { adminRefetchIntervalMs, requireAdminResponse, useAdminQuery } from '../admin-queries'
import { useAdminAccess } from '../use-admin-access'
import { useAdminMutation } from '../use-admin-mutation'

export async function fetchSyncJobs(signal: AbortSignal): Promise<SyncJobListResponse> {
  const response = await apiClient.get('/admin/sync/jobs', withoutCache({ signal }))
  // The body is checked against the contract before it enters the query cache.
  return requireAdminResponse(response, validateSyncJobList)
}

export function useSyncJobs() {
  return useAdminQuery((viewer) => ({
    queryKey: adminKeys.sync(viewer),
    // Passing on the query's signal lets a cancelled query abort its request.
    queryFn: ({ signal }) => fetchSyncJobs(signal),
    refetchInterval: adminRefetchIntervalMs,
  }))
}

export function requestSyncJobReset(
  jobName: SyncJobName,
  options: ApiRequestOptions,
): Promise<void> {
  const path = `/admin/sync/jobs/${encodePathSegment(jobName)}/reset`
  return apiClient.empty('POST', path, undefined, options)
}

export function useSyncJobReset(jobName: SyncJobName) {
  const { viewer } = useAdminAccess()
  // The job name is part of the scope, so a result for one job is ignored once the hook is given
  // another. The rest of the mutation's result, such as pending and errorText, is passed through
  // unchanged.
  const { run, ...progress } = useAdminMutation(['sync', jobName], [adminKeys.sync(viewer)])
  const reset = (onSuccess: () => void) =>
    run((options) => requestSyncJobReset(jobName, options), onSuccess)
  return { ...progress, reset }
}
