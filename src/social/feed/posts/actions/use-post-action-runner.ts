import { useQueryClient } from '@tanstack/react-query'
import { withErrorTitle } from '@/shared/api/errors/toast-error'
import type { ApiRequestOptions } from '@/shared/api/http/api-client'
import { invalidateOrReset, invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { socialKeys } from '@/shared/api/queries/query-keys'
import { sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { updateCachedItem } from '../../cached-items'
import { refreshItem } from '../../refresh-item'

/**
 * Runs the commands of one control, one at a time. `ids` is the path to the item. Afterwards, also after a failure, all
 * posts and comments are refetched; with "item" only the data of the last id. With "reset" inactive queries are removed
 * too, so that nothing deleted reappears.
 */
export function usePostActionRunner(
  ids: readonly (string | null)[],
  refresh: 'invalidate' | 'item' | 'reset' = 'invalidate',
) {
  const session = useAuthSession()
  const { user } = session
  const queryClient = useQueryClient()
  const queryKey = socialKeys.posts(sessionScopeKey(session))
  const operation = useScopedOperation(user && JSON.stringify([user.id, ids]), {
    refresh(client, hasSucceeded) {
      if (refresh === 'reset') return invalidateOrReset(client, { queryKey })
      const itemId = String(ids.at(-1))
      // An item that can't be liked may have been deleted.
      if (refresh === 'item' && hasSucceeded) return refreshItem(client, queryKey, itemId)
      return invalidateQueries(client, { queryKey })
    },
  })

  /** Resolves to whether the command succeeded. `onSuccess` is called with the result before posts are refetched. */
  const run = <Result>(
    command: (options: ApiRequestOptions) => Promise<Result>,
    onSuccess?: (result: Result) => void,
  ): Promise<boolean> =>
    operation.run(async (signal, unmountSignal) => {
      const request = command({ signal, skipErrorHandler: true })
      const result = await withErrorTitle('Не удалось подтвердить действие', request)
      if (!unmountSignal.aborted) onSuccess?.(result)
    })

  /** Updates an item in all cached lists at once. */
  const updateCached = <Item extends { id: string }>(id: string, change: (item: Item) => Item[]) =>
    updateCachedItem(queryClient, queryKey, id, change)

  return { run, updateCached, pending: operation.pending, available: user !== null }
}
