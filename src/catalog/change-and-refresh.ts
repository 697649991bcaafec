import { type AuthSessionState, requireSessionUser } from '@/shared/session/session-scope'

/**
 * Runs a change of the viewer's own lists. It settles, well or badly, once what is on screen has been read
 * again, so that its caller reports success, or takes a spinner away, when the new state is already drawn.
 */
export async function changeAndRefresh<Result>(
  session: AuthSessionState,
  change: () => Promise<Result>,
  refresh: () => Promise<void>,
): Promise<Result> {
  try {
    requireSessionUser(session)
    return await change()
  } finally {
    await refresh()
  }
}
