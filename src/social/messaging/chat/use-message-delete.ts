import { type QueryKey, useQueryClient } from '@tanstack/react-query'
import { useCallback } from 'react'
import { quietCall } from '@/shared/api/call-options'
import type { ApiRequestOptions } from '@/shared/api/client'
import { refreshQueries } from '@/shared/api/refresh'
import {
  requireSessionUser,
  type SessionScope,
  sessionScopeKey,
} from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { toast } from '@/shared/ui/toast'

/**
 * Deletes own messages of one chat, one at a time; `keyOf` says what has to be read again then.
 * `deleteMessage` stays the same while the viewer does, so that rows that didn't change aren't drawn again.
 */
export function useMessageDelete(
  chat: readonly string[],
  deleteCall: (messageId: string, options: ApiRequestOptions) => Promise<void>,
  keyOf: (scope: SessionScope) => QueryKey,
) {
  const session = useAuthSession()
  const queryClient = useQueryClient()
  const userId = session.user?.id
  const { run, pending } = useScopedOperation(
    userId === undefined ? null : JSON.stringify([userId, ...chat]),
  )
  const deleteMessage = useCallback(
    (messageId: string) =>
      void run(
        async (signal) => {
          try {
            requireSessionUser(session, userId)
            await deleteCall(messageId, quietCall({ signal }))
          } finally {
            await refreshQueries(queryClient, { queryKey: keyOf(sessionScopeKey(session)) })
          }
        },
        () => toast.success('Сообщение удалено'),
      ),
    [run, session, userId, queryClient, deleteCall, keyOf],
  )
  return { deleteMessage, isDeleting: pending }
}
