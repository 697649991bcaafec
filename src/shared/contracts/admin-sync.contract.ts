/*
 * Describes the state of the synchronization jobs and checks job names and the list of all jobs.
 * Both checks rest on `syncJobNames`: a name added there is accepted and at once required in the
 * list.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { dateTime, nullable, oneOf, record } from './schemas'
import { syncJobNames } from './tables/sync-jobs'

export const SyncJobStatus = oneOf(['running', 'paused', 'failed', 'completed'])
export type SyncJobStatus = Static<typeof SyncJobStatus>

export const SyncJobResponse = record({
  job_name: oneOf(syncJobNames),
  /** The job restarts from the beginning after the current run. */
  reset_requested: Type.Boolean(),
  last_status: nullable(SyncJobStatus),
  last_started_at: nullable(dateTime),
  last_completed_at: nullable(dateTime),
  last_error: nullable(Type.String()),
  updated_at: nullable(dateTime),
})
export type SyncJobResponse = Static<typeof SyncJobResponse>

/**
 * Without `required`, an object lacking `job_name` would match too. The list demands one match per
 * name at a fixed length: with three names, a list of the first, the first and the second is long
 * enough but fails for the third.
 */
const isNamed = (name: string) => ({
  type: 'object',
  properties: { job_name: { const: name } },
  required: ['job_name'],
})

/** Contains every job exactly once. */
export const SyncJobListResponse = record({
  jobs: Type.Unsafe<SyncJobResponse[]>({
    type: 'array',
    items: SyncJobResponse,
    minItems: syncJobNames.length,
    maxItems: syncJobNames.length,
    allOf: syncJobNames.map((name) => ({ contains: isNamed(name) })),
  }),
})
export type SyncJobListResponse = Static<typeof SyncJobListResponse>

export const validateSyncJobName = check(SyncJobResponse.properties.job_name)
export const validateSyncJobList = check(SyncJobListResponse)
