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
  const queryKey = socialKeys.posts(sessionScopeKey(session))
  const operation = useScopedOperation(user && JSON.stringify([user.id, ids]), {
    refresh(client, hasSucceeded) {
      if (refresh === 'reset') return invalidateOrReset(client, { queryKey })
      const itemId = String(ids.at(-1))
      // What can't be liked may have gone.
      if (refresh === 'item' && hasSucceeded) return refreshItem(client, queryKey, itemId)
      return invalidateQueries(client, { queryKey })
    },
  })

  /** Resolves to whether it was done. `onSuccess` gets the result at once, before posts are read again. */
  const run = <Result>(
    command: (options: ApiRequestOptions) => Promise<Result>,
    onSuccess?: (result: Result) => void,
  ): Promise<boolean> =>
    operation.run(async (signal, visit) => {
      const sent = command({ signal, skipErrorHandler: true })
      const result = await withErrorTitle('Не удалось подтвердить действие', sent)
      if (!visit.aborted) onSuccess?.(result)
    })

  /** Changes an item at once in all lists that hold it; `change` returns what stands in its place. */
  const changeListed = <Item extends { id: string }>(id: string, change: (item: Item) => Item[]) =>
    updateCachedItem(queryClient, queryKey, id, change)

  return { run, changeListed, pending: operation.pending, available: user !== null }
}
