import { type QueryKey, useQueryClient } from '@tanstack/react-query'
import { useLayoutEffect, useRef, useState } from 'react'
import type { ApiRequestOptions } from '@/shared/api/client'
import { describeError } from '@/shared/api/error-texts'
import { AppError } from '@/shared/api/errors'
import { refreshQueries } from '@/shared/api/refresh'
import { type AuthSessionState, requireSessionUser } from '@/shared/session/session-scope'
import { useAdminAccess } from './use-admin-access'

export type AdminMutationState =
  { status: 'idle' | 'pending' | 'success' } | { status: 'error'; error: unknown }

interface Slot {
  userId: string
  scope: string
  running: AbortController | null
}

const idle: AdminMutationState = { status: 'idle' }

/**
 * The commands of one place in the panel: one at a time, each bound to the administrator and the scope (say, a
 * record and its revision) that it was started for. When either changes, the command is aborted and its result
 * dropped. A failure stays in the state, to be shown beside what caused it.
 */
export function useAdminMutation(scopeKey: readonly (string | number | null)[]) {
  const { auth, available } = useAdminAccess()
  const queryClient = useQueryClient()
  const latestAuth = useRef<AuthSessionState>(auth)
  const current = useRef<Slot>(null)
  const [state, setState] = useState(idle)
  const administratorId = available ? (auth.user?.id ?? null) : null
  const scope = JSON.stringify(scopeKey)

  useLayoutEffect(() => {
    latestAuth.current = auth
  }, [auth])

  useLayoutEffect(() => {
    setState(idle)
    if (administratorId === null) return
    const slot: Slot = { userId: administratorId, scope, running: null }
    current.current = slot
    return () => {
      current.current = null
      slot.running?.abort()
    }
  }, [administratorId, scope])

  /**
   * Resolves to whether the command's result was handed over. Before that, success or not, whatever lies under
   * the given keys is read again: the page is fresh when its controls come back.
   */
  async function run<Result>(
    command: (options: ApiRequestOptions) => Promise<Result>,
    invalidateKeys: readonly QueryKey[],
    onSuccess?: (result: Result) => void,
  ): Promise<boolean> {
    const slot = current.current
    if (!slot || slot.running || slot.userId !== administratorId || slot.scope !== scope) {
      return false
    }
    const running = new AbortController()
    slot.running = running
    setState({ status: 'pending' })

    let outcome: { result: Result } | { error: unknown }
    try {
      requireAdministrator(latestAuth.current, slot.userId)
      outcome = { result: await command({ signal: running.signal, skipErrorHandler: true }) }
    } catch (error) {
      outcome = { error }
    }
    await Promise.all(invalidateKeys.map((queryKey) => refreshQueries(queryClient, { queryKey })))

    if (current.current !== slot || running.signal.aborted) return false
    slot.running = null
    if ('error' in outcome) {
      setState({ status: 'error', error: outcome.error })
      return false
    }
    setState({ status: 'success' })
    onSuccess?.(outcome.result)
    return true
  }

  return { state, run, pending: state.status === 'pending' }
}

function requireAdministrator(session: AuthSessionState, userId: string): void {
  const user = requireSessionUser(session, userId)
  if (!user.is_admin) throw new AppError('FORBIDDEN', 'Administrator access required', 403)
}

/** What to tell of a failed command, for the alert line of its dialog or form. */
export function mutationProblem(state: AdminMutationState): string | null {
  return state.status === 'error' ? describeError(state.error) : null
}
