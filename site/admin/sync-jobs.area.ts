/*
 * Lists the background jobs for administrators and accepts requests to reset one. A reset is only
 * recorded here; its effect shows in later reads of the list.
 */
import { validateSyncJobList, validateSyncJobName } from '@/shared/contracts/admin-sync.contract'
import { ApiError, type Area } from '../api'
import { requireAdministrator } from '../people/accounts'
import { resetSyncJob, syncJobs } from './sync-jobs'

export const area: Area = (api) => {
  api.on('get', '/admin/sync/jobs', { response: validateSyncJobList }, (call) => {
    requireAdministrator(call)
    return { jobs: syncJobs(call.world) }
  })

  api.on('post', '/admin/sync/jobs/:name/reset', {}, (call) => {
    requireAdministrator(call)
    const name = call.params['name']
    // Narrows the path's text to a known job name, so `resetSyncJob` gets one that has a job.
    if (!validateSyncJobName(name)) throw new ApiError(404, 'NOT_FOUND')
    resetSyncJob(call.world, name)
  })
}
