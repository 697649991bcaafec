import { useQueryClient } from '@tanstack/react-query'
import type { ApiRequestOptions } from '@/shared/api/client'
import { describeError } from '@/shared/api/error-texts'
import { socialKeys } from '@/shared/api/query-keys'
import { refreshQueries } from '@/shared/api/refresh'
import { sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { toast } from '@/shared/ui/toast'

/**
 * The commands of one control on what `ids` name, one at a time. Whatever comes of a command, all posts and
 * comments on screen are read again before it counts as done: "invalidate" renews them in their place,
 * "reset" drops them first, so that nothing deleted is seen any longer.
 */
export function usePostActionRunner(
  ids: readonly (string | null)[],
  refresh: 'invalidate' | 'reset' = 'invalidate',
) {
  const session = useAuthSession()
  const { user } = session
  const queryClient = useQueryClient()
  const operation = useScopedOperation(user && JSON.stringify([user.id, ids]))

  /** Resolves to whether the result was handed to `onSuccess`. A failure is shown as a toast. */
  async function run<Result>(
    command: (options: ApiRequestOptions) => Promise<Result>,
    onSuccess?: (result: Result) => void,
  ): Promise<boolean> {
    let succeeded = false
    await operation.run(async (signal, visit) => {
      try {
        const result = await command({ signal, skipErrorHandler: true })
        if (!visit.aborted) {
          onSuccess?.(result)
          succeeded = true
        }
      } catch (error) {
        if (!signal.aborted) {
          toast.error('Не удалось подтвердить действие', { description: describeError(error) })
        }
      }
      const posts = { queryKey: socialKeys.posts(sessionScopeKey(session)) }
      await (refresh === 'reset'
        ? queryClient.resetQueries(posts)
        : refreshQueries(queryClient, posts))
    })
    return succeeded
  }

  return { run, pending: operation.pending, available: user !== null }
}
