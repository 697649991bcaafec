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
 * What the viewer does about all notifications, one command at a time. It is done once what is on screen has
 * been read again; a failure is the caller's to show.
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
    run(async (signal, visit) => {
      setLastCommand(command)
      try {
        requireSessionUser(session)
        await notificationCommands[command](withoutToast({ signal }))
      } catch (failure) {
        // Marking as read happens by itself: after the viewer has left, its failure isn't reported.
        if (visit.aborted && command === 'mark-read') return
        throw failure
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
