import { UnsupportedBrowserError } from '@/shared/api/errors'

/** Names both the lock under which tabs change the session and the channel on which they tell of it. */
export const authSessionChannelName = 'vantik:auth-session'

/** Runs a task while no other tab checks or changes the session. */
export async function withAuthSessionLock<Result>(
  task: () => Promise<Result>,
  signal: AbortSignal,
): Promise<Result> {
  // Both are missing in old browsers, and the lock in pages that came over plain HTTP.
  if (!globalThis.navigator?.locks || !globalThis.BroadcastChannel) {
    throw new UnsupportedBrowserError()
  }
  return navigator.locks.request(authSessionChannelName, { signal }, task)
}
