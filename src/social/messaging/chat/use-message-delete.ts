import { type QueryKey, useQueryClient } from '@tanstack/react-query'
import { quietCall } from '@/shared/api/call-options'
import type { ApiRequestOptions } from '@/shared/api/client'
import { requireSessionUser } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { toast } from '@/shared/ui/toast'
import { useScopedOperation } from '@/shared/ui/use-scoped-operation'

interface MessageDeletion {
  /** Which chat, beside the viewer's id. */
  scope: readonly string[]
  deleteMessage: (messageId: string, options: ApiRequestOptions) => Promise<void>
  /** What has to be read again. */
  queryKey: QueryKey
}

/** Deletes own messages of one chat, one at a time. */
export function useMessageDelete(deletion: MessageDeletion) {
  const session = useAuthSession()
  const queryClient = useQueryClient()
  const userId = session.user?.id
  const { run, pending } = useScopedOperation(
    userId === undefined ? null : JSON.stringify([userId, ...deletion.scope]),
  )
  const deleteMessage = (messageId: string) =>
    void run(
      async (signal) => {
        try {
          requireSessionUser(session, userId)
          await deletion.deleteMessage(messageId, quietCall({ signal }))
        } finally {
          await queryClient.invalidateQueries({ queryKey: deletion.queryKey })
        }
      },
      () => toast.success('Сообщение удалено'),
    )
  return { deleteMessage, isDeleting: pending }
}
