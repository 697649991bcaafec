import { useQueryClient } from '@tanstack/react-query'
import type { ApiRequestOptions } from '@/shared/api/client'
import { describeError } from '@/shared/api/error-texts'
import { socialKeys } from '@/shared/api/query-keys'
import { refreshOrForget, refreshQueries } from '@/shared/api/refresh'
import { sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { toast } from '@/shared/ui/toast'
import { changeListedItem } from '../../listed-items'
import { refreshItem } from '../../refresh-item'

/**
 * The commands of one control on what `ids` name, one at a time. Whatever comes of a command, all posts and
 * comments on screen are read again, each in its place, before it counts as done; with "item" only what shows the
 * one that `ids` end with. With "reset" what isn't on screen is forgotten, so that nothing deleted is seen any longer.
 */
export function usePostActionRunner(
  ids: readonly (string | null)[],
  refresh: 'invalidate' | 'item' | 'reset' = 'invalidate',
) {
  const session = useAuthSession()
  const { user } = session
  const queryClient = useQueryClient()
  const viewer = sessionScopeKey(session)
  const queryKey = socialKeys.posts(viewer)
  const operation = useScopedOperation(user && JSON.stringify([user.id, ids]))

  function refreshPosts(isDone: boolean): Promise<void> {
    if (refresh === 'reset') return refreshOrForget(queryClient, { queryKey })
    // What can't be liked may have gone.
    if (refresh === 'item' && isDone) return refreshItem(queryClient, queryKey, String(ids.at(-1)))
    return refreshQueries(queryClient, { queryKey })
  }

  /** Resolves to whether the result was handed to `onSuccess`. A failure is shown as a toast. */
  async function run<Result>(
    command: (options: ApiRequestOptions) => Promise<Result>,
    onSuccess?: (result: Result) => void,
  ): Promise<boolean> {
    let succeeded = false
    await operation.run(async (signal, visit) => {
      let isDone = false
      try {
        const result = await command({ signal, skipErrorHandler: true })
        isDone = true
        if (!visit.aborted) {
          onSuccess?.(result)
          succeeded = true
        }
      } catch (error) {
        if (!signal.aborted) {
          toast.error('Не удалось подтвердить действие', { description: describeError(error) })
        }
      }
      await refreshPosts(isDone)
    })
    return succeeded
  }

  /** Changes an item at once in all lists that hold it; `change` returns what stands in its place. */
  const changeListed = <Item extends { id: string }>(id: string, change: (item: Item) => Item[]) =>
    changeListedItem(queryClient, queryKey, id, change)

  return { run, changeListed, pending: operation.pending, available: user !== null }
}
