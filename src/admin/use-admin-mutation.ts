import { type QueryKey, useQueryClient } from '@tanstack/react-query'
import { useLayoutEffect, useState } from 'react'
import type { ApiRequestOptions } from '@/shared/api/client'
import { describeError } from '@/shared/api/error-texts'
import { AppError } from '@/shared/api/errors'
import { refreshQueries } from '@/shared/api/refresh'
import { type AuthSessionState, requireSessionUser } from '@/shared/session/session-scope'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { useAdminAccess } from './use-admin-access'

export type AdminMutationState =
  { status: 'idle' | 'pending' | 'success' } | { status: 'error'; error: unknown }

const idle: AdminMutationState = { status: 'idle' }

/**
 * The commands of one place in the panel: one at a time, each bound to the administrator and the scope (say, a
 * record and its revision) that it was started for. A failure stays in the state, to be shown beside what
 * caused it.
 */
export function useAdminMutation(scopeKey: readonly (string | number | null)[]) {
  const { auth, available } = useAdminAccess()
  const queryClient = useQueryClient()
  const scope = available ? JSON.stringify([auth.user?.id, ...scopeKey]) : null
  const [state, setState] = useState(idle)
  const operation = useScopedOperation(scope, (error) => setState({ status: 'error', error }))

  // biome-ignore lint/correctness/useExhaustiveDependencies: another scope begins anew
  useLayoutEffect(() => setState(idle), [scope])

  /**
   * Resolves to whether the command's result was handed over. Before that, success or not, whatever lies under
   * the given keys is read again: the page is fresh when its controls come back.
   */
  function run<Result>(
    command: (options: ApiRequestOptions) => Promise<Result>,
    invalidateKeys: readonly QueryKey[],
    onSuccess?: (result: Result) => void,
  ): Promise<boolean> {
    return operation.run(
      async (signal) => {
        setState({ status: 'pending' })
        try {
          requireAdministrator(auth)
          return await command({ signal, skipErrorHandler: true })
        } finally {
          await Promise.all(
            invalidateKeys.map((queryKey) => refreshQueries(queryClient, { queryKey })),
          )
        }
      },
      (result) => {
        setState({ status: 'success' })
        onSuccess?.(result)
      },
    )
  }

  return { state, run, pending: state.status === 'pending' }
}

function requireAdministrator(session: AuthSessionState): void {
  const user = requireSessionUser(session)
  if (!user.is_admin) throw new AppError('FORBIDDEN', 'Administrator access required', 403)
}

/** What to tell of a failed command, for the alert line of its dialog or form. */
export function mutationProblem(state: AdminMutationState): string | null {
  return state.status === 'error' ? describeError(state.error) : null
}
