import type { QueryClient, QueryKey } from '@tanstack/react-query'
import { useCallback } from 'react'
import { quietCall } from '@/shared/api/call-options'
import type { ApiRequestOptions } from '@/shared/api/client'
import { refreshQueries } from '@/shared/api/refresh'
import type { SessionScope } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { toast } from '@/shared/ui/toast'

/**
 * Deletes own messages of one chat, one at a time. `deleteMessage` stays the same while the viewer does, so that
 * rows that didn't change aren't drawn again.
 */
export function useMessageDelete(
  chat: readonly string[],
  deleteCall: (messageId: string, options: ApiRequestOptions) => Promise<void>,
  /** Of what it changes. */
  keyOf: (scope: SessionScope) => QueryKey,
) {
  const userId = useAuthSession().user?.id
  const refresh = useCallback(
    async (client: QueryClient) =>
      userId && refreshQueries(client, { queryKey: keyOf(['authenticated', userId]) }),
    [userId, keyOf],
  )
  const scope = userId === undefined ? null : JSON.stringify([userId, ...chat])
  const { run, pending } = useScopedOperation(scope, { refresh })
  const deleteMessage = useCallback(
    (messageId: string) =>
      void run(
        (signal) => deleteCall(messageId, quietCall({ signal })),
        () => toast.success('Сообщение удалено'),
      ),
    [run, deleteCall],
  )
  return { deleteMessage, isDeleting: pending }
}
