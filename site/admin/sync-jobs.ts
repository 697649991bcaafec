/*
 * Imitates background jobs without any timers. Each job remembers its last start, completion and
 * reset request, and a read first replays every start and finish that has come due since the
 * previous read. Both the list and reset requests work on the same `Job` objects in the world's
 * state, so reading a job also moves it forward.
 */
import type { SyncJobResponse } from '@/shared/contracts/admin-sync.contract'
import { type SyncJobName, syncJobNames } from '@/shared/contracts/tables/sync-jobs'
import { seededJobs } from '../seed/admin/sync-jobs'
import { stateSlice, type World } from '../state-and-clock'

const minute = 60_000
/** How soon an idle worker notices a reset request, in milliseconds. */
const resetDelay = 5000

/** A background job. Its state is computed from the clock whenever it is read. */
class Job {
  readonly name: SyncJobName
  private readonly interval: number
  private readonly duration: number
  /**
   * Every run ends with this error until a reset clears it.
   */
  private seededError: string | null
  private isPaused: boolean
  private startedAt: number | null
  private isRunning = false
  private completedAt: number | null = null
  private error: string | null = null
  /**
   * Set from the request until the restart that honours it.
   */
  private resetAt: number | null = null

  constructor(name: SyncJobName, now: number) {
    const { interval, duration, startedAgo, error = null, paused = false } = seededJobs[name]
    this.name = name
    this.interval = interval * minute
    this.duration = duration * minute
    this.seededError = error
    this.isPaused = paused
    this.startedAt = startedAgo === undefined ? null : now - startedAgo * minute
    // A job that has never started has no times to derive. It stays idle until it is reset.
    if (this.startedAt === null) return
    // A failing job succeeded some runs ago.
    const timeSinceCompletion = error ? 9 * this.interval : this.interval
    // Places the last success before the current run. With an interval of 60 minutes, a duration
    // of 5 and a start 10 minutes ago, it ended 10 + 60 - 5 = 65 minutes ago; a failing job's
    // ended 545 minutes ago.
    this.completedAt = this.startedAt - timeSinceCompletion + this.duration
    this.isRunning = !paused
  }

  /** The worker restarts the job after its current run. */
  reset(now: number): void {
    // A repeated request keeps the first time, so it can't postpone the restart.
    this.resetAt ??= now
  }

  read(now: number): SyncJobResponse {
    this.update(now)
    // With no times at all, `Math.max` would give -Infinity, which can't become a date, hence the
    // null below.
    const times = [this.startedAt, this.completedAt, this.resetAt].filter((time) => time !== null)
    return {
      job_name: this.name,
      reset_requested: this.resetAt !== null,
      last_status: this.status(),
      last_started_at: toIsoDate(this.startedAt),
      last_completed_at: toIsoDate(this.completedAt),
      last_error: this.error,
      updated_at: toIsoDate(times.length > 0 ? Math.max(...times) : null),
    }
  }

  private status(): SyncJobResponse['last_status'] {
    // The order decides: a job that never started has no status even when paused, and a paused job
    // shows as paused whatever its last error.
    if (this.startedAt === null) return null
    if (this.isRunning) return 'running'
    if (this.isPaused) return 'paused'
    return this.error === null ? 'completed' : 'failed'
  }

  private update(now: number): void {
    // Each change is applied at the time it was due, not at the time of reading, so rare reads
    // give the same history as frequent ones. `Infinity` ends the loop for jobs with nothing
    // ahead.
    for (let due = this.nextChange(); due <= now; due = this.nextChange()) {
      if (this.isRunning) this.finish(due)
      else this.start(due)
    }
  }

  private nextChange(): number {
    if (this.isRunning) return (this.startedAt ?? 0) + this.duration
    // If the current run succeeds after the request, the delay counts from its completion: asked
    // at 12:00:00 and completed at 12:02:00, the job restarts at 12:02:05.
    if (this.resetAt !== null) return Math.max(this.resetAt, this.completedAt ?? 0) + resetDelay
    // The interval runs from start to start, not from the previous finish.
    return this.isPaused || this.startedAt === null ? Infinity : this.startedAt + this.interval
  }

  private start(at: number): void {
    if (this.resetAt !== null) {
      this.resetAt = null
      this.seededError = null
      this.isPaused = false
    }
    this.startedAt = at
    this.isRunning = true
    this.error = null
  }

  private finish(at: number): void {
    this.isRunning = false
    // A failed run leaves `completedAt` at the last success.
    this.error = this.seededError
    if (this.error === null) this.completedAt = at
  }
}

function toIsoDate(time: number | null): string | null {
  return time === null ? null : new Date(time).toISOString()
}

const jobs = stateSlice(
  (world) => new Map(syncJobNames.map((name) => [name, new Job(name, world.now())])),
)

export function syncJobs(world: World): SyncJobResponse[] {
  return [...jobs(world).values()].map((job) => job.read(world.now()))
}

export function resetSyncJob(world: World, name: SyncJobName): void {
  jobs(world).get(name)?.reset(world.now())
}
