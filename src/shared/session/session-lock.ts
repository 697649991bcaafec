import { UnsupportedBrowserError } from '@/shared/api/errors/api-errors'
import { isStorageBlocked } from '@/shared/ui/safe-local-storage'

/** Under this lock the tabs look after the session. The channel on which they tell of a change has the same name. */
const lockName = 'vantik:auth-session'

/** Any number of tabs look at the session together ("shared"); a tab that changes it is alone ("exclusive"). */
export async function withAuthSessionLock<Result>(
  mode: LockMode,
  task: () => Promise<Result>,
  signal: AbortSignal,
): Promise<Result> {
  // Both are missing in old browsers, and the lock in pages that came over plain HTTP.
  if (!globalThis.navigator?.locks || !globalThis.BroadcastChannel) {
    throw new UnsupportedBrowserError()
  }
  // A browser that keeps nothing denies the lock too. Nobody stays signed in there, so no tab is in another's way.
  if (isStorageBlocked()) return task()
  return navigator.locks.request(lockName, { mode, signal }, task)
}
