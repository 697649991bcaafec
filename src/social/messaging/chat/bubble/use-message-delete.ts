/*
 * Gives the rows of a chat a callback that deletes a message by its id. Each deletion runs in an
 * operation scoped to the signed-in user and the chat, which receives the API call, the toast for
 * success and the refresh of the caller's query.
 */
import type { QueryClient, QueryKey } from '@tanstack/react-query'
import { useCallback } from 'react'
import type { ApiRequestOptions } from '@/shared/api/http/api-client'
import { withoutToast } from '@/shared/api/http/request-options'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { type SessionScope, sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { toast } from '@/shared/ui/toasts/toast'

/**
 * Deletes own messages of one chat, one at a time. `deleteMessage` is stable, so that memoized rows don't render again.
 */
export function useMessageDelete(
  chat: readonly string[],
  deleteCall: (messageId: string, options: ApiRequestOptions) => Promise<void>,
  /** The query to invalidate afterwards. */
  keyOf: (scope: SessionScope) => QueryKey,
) {
  const session = useAuthSession()
  // `keyOf` and `deleteCall` are dependencies of the callbacks here. A caller that creates them
  // anew on each render makes `deleteMessage` change with them.
  const refresh = useCallback(
    (client: QueryClient) =>
      invalidateQueries(client, { queryKey: keyOf(sessionScopeKey(session)) }),
    [session, keyOf],
  )
  // JSON keeps the parts apart: user `u1` in chat `['direct', 'u2']` gives `["u1","direct","u2"]`.
  // Without a user the scope is empty.
  const scope = session.user && JSON.stringify([session.user.id, ...chat])
  const { run, pending } = useScopedOperation(scope, { refresh })
  const deleteMessage = useCallback(
    (messageId: string) =>
      void run(
        (signal) => deleteCall(messageId, withoutToast({ signal })),
        () => toast.success('Сообщение удалено'),
      ),
    [run, deleteCall],
  )
  return { deleteMessage, isDeleting: pending }
}
