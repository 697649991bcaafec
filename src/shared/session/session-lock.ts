import { UnsupportedBrowserError } from '@/shared/api/errors/api-errors'
import { isStorageBlocked } from '@/shared/ui/safe-local-storage'

/** The BroadcastChannel for session changes has the same name. */
const lockName = 'vantik:auth-session'

/** Several tabs may check the session at once ("shared"), but only one may change it ("exclusive"). */
export async function withAuthSessionLock<Result>(
  mode: LockMode,
  task: () => Promise<Result>,
  signal: AbortSignal,
): Promise<Result> {
  // Old browsers have neither, and Web Locks need HTTPS.
  if (!globalThis.navigator?.locks || !globalThis.BroadcastChannel) {
    throw new UnsupportedBrowserError()
  }
  // Web Locks fail when storage is blocked. Nobody stays signed in there, so tabs can't interfere.
  if (isStorageBlocked()) return task()
  return navigator.locks.request(lockName, { mode, signal }, task)
}
