/*
 * Runs the validators for the sync job list and the retention report against tables of cases, each
 * with a list or report and the verdict expected. Jobs are built from the shared job names, so the
 * cases keep covering the full set when that list changes. Reports are built from one cohort,
 * which a case can alter.
 */
import { expect, test } from 'vitest'
import { validateRetentionReport } from './admin-statistics.contract'
import { validateSyncJobList } from './admin-sync.contract'
import { syncJobNames } from './tables/sync-jobs'

const neverRun = {
  reset_requested: false,
  last_status: null,
  last_started_at: null,
  last_completed_at: null,
  last_error: null,
  updated_at: null,
}
const jobs = syncJobNames.map((job_name) => ({ job_name, ...neverRun }))
const [first, ...rest] = jobs

test.each([
  ['every job, in any order', [...rest, first], true],
  ['a missing job', rest, false],
  ['a duplicate job', [...jobs, first], false],
  ['a duplicate job instead of another', [...rest, rest[0]], false],
  ['an unknown job', [...rest, { ...first, job_name: 'tea_break' }], false],
  ['a job without one of its dates', [...rest, { ...first, updated_at: undefined }], false],
])('a list of jobs with %s', (_, list, isValid) => {
  // The round trip through JSON drops keys whose value is undefined, so the last case truly lacks
  // `updated_at`; the null dates of the other jobs survive it.
  const response = JSON.parse(JSON.stringify({ jobs: list }))
  expect(validateSyncJobList(response)).toBe(isValid)
})

const cohort = {
  week_start: '2026-02-23',
  registered: 3,
  completed_profile: 3,
  watched_first_day: 5,
  completed_episode_first_day: 0,
  used_library: 0,
  telegram_linked: 0,
  first_week_elapsed: 3,
  returned_first_week: 0,
  first_month_elapsed: 0,
  returned_days_8_30: 0,
  active_recently: 0,
}
/**
 * `fill` puts the same cohort in each week, so `change` affects all of them and `week_start`
 * repeats. The twelve-week case passes even so.
 */
const report = (weeks: number, change = {}) => ({
  calendar_day: '2026-03-01',
  activity_tracked_since: null,
  active_users: { day: 0, week: 0, month: 0 },
  cohorts: Array(weeks).fill({ ...cohort, ...change }),
})

test.each([
  ['twelve weeks', report(12), true],
  ['eleven weeks', report(11), false],
  ['thirteen weeks', report(13), false],
  ['an invalid date', report(12, { week_start: '2026-02-30' }), false],
  ['a fractional count', report(12, { registered: 2.5 }), false],
])('a report on %s', (_, response, isValid) => {
  expect(validateRetentionReport(response)).toBe(isValid)
})
