import type { QueryKey } from '@tanstack/react-query'
import { AppError } from '@/shared/api/errors/api-errors'
import { describeError } from '@/shared/api/errors/error-messages'
import type { ApiRequestOptions } from '@/shared/api/http/api-client'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { requireSessionUser } from '@/shared/session/session-scope'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { useAdminAccess } from './use-admin-access'

/**
 * Runs one command at a time for the current administrator and `scopeKey` (say, a record and its revision). A command
 * is pending until the queries under `refresh` have been refetched, so that the page is up to date when its controls
 * are enabled again.
 */
export function useAdminMutation(
  scopeKey: readonly (string | number | null)[],
  refresh: readonly QueryKey[],
) {
  const { auth, available } = useAdminAccess()
  const scope = available ? JSON.stringify([auth.user?.id, ...scopeKey]) : null
  const { pending, error, run } = useScopedOperation(scope, {
    refresh: (client) =>
      Promise.all(refresh.map((queryKey) => invalidateQueries(client, { queryKey }))),
    showsError: true,
  })
  return {
    pending,
    error,
    errorText: error === null ? null : describeError(error),
    run: <Result>(
      command: (options: ApiRequestOptions) => Promise<Result>,
      onSuccess?: (result: Result) => void,
    ): Promise<boolean> =>
      run(async (signal) => {
        if (!requireSessionUser(auth).is_admin) {
          throw new AppError('FORBIDDEN', 'Administrator access required', 403)
        }
        return command({ signal, skipErrorHandler: true })
      }, onSuccess),
  }
}
