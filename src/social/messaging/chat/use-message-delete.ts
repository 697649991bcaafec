import { useCallback, useLayoutEffect, useRef } from 'react'
import { quietCall } from '@/shared/api/call-options'
import type { ApiRequestOptions } from '@/shared/api/client'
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
  perform: (command: () => Promise<{ deletedId: string }>) => Promise<void>,
) {
  const { user } = useAuthSession()
  const { run, pending } = useScopedOperation(user && JSON.stringify([user.id, ...chat]))
  const latestPerform = useRef(perform)
  useLayoutEffect(() => {
    latestPerform.current = perform
  })
  const deleteMessage = useCallback(
    (messageId: string) =>
      void run(
        (signal) =>
          latestPerform.current(async () => {
            await deleteCall(messageId, quietCall({ signal }))
            return { deletedId: messageId }
          }),
        () => toast.success('Сообщение удалено'),
      ),
    [run, deleteCall],
  )
  return { deleteMessage, isDeleting: pending }
}
