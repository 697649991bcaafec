import { useState } from 'react'
import { withoutToast } from '@/shared/api/http/request-options'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { socialKeys } from '@/shared/api/queries/query-keys'
import { requireSessionUser, sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { toast } from '@/shared/ui/toasts/toast'
import { clearNotifications, markAllNotificationsRead } from './notifications-api'

const notificationCommands = {
  'mark-read': markAllNotificationsRead,
  clear: clearNotifications,
}
type NotificationCommand = keyof typeof notificationCommands

/**
 * Commands on all notifications, one at a time. A command completes once the notifications have been refetched. The
 * caller shows `error`.
 */
export function useNotificationCommands() {
  const session = useAuthSession()
  const [lastCommand, setLastCommand] = useState<NotificationCommand>('mark-read')
  const { run, pending, error } = useScopedOperation(session.user?.id ?? null, {
    refresh: (client) =>
      invalidateQueries(client, { queryKey: socialKeys.notifications(sessionScopeKey(session)) }),
    showsError: true,
  })
  const perform = (command: NotificationCommand) =>
    run(async (signal, unmountSignal) => {
      setLastCommand(command)
      try {
        requireSessionUser(session)
        await notificationCommands[command](withoutToast({ signal }))
      } catch (cause) {
        // Marking as read is automatic: its failure isn't reported after the component has unmounted.
        if (unmountSignal.aborted && command === 'mark-read') return
        throw cause
      }
      if (command === 'clear') toast.success('Уведомления очищены')
    })
  return {
    pending,
    /** Why the last command failed. */
    error,
    run: perform,
    repeat: () => perform(lastCommand),
  }
}
