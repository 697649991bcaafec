import { useQueryClient } from '@tanstack/react-query'
import { useLayoutEffect, useState } from 'react'
import { quietCall } from '@/shared/api/call-options'
import { socialKeys } from '@/shared/api/query-keys'
import { refreshQueries } from '@/shared/api/refresh'
import { requireSessionUser, sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { toast } from '@/shared/ui/toast'
import { clearNotifications, markAllNotificationsRead } from './notifications-api'

const notificationCommands = {
  'mark-read': markAllNotificationsRead,
  clear: clearNotifications,
}
type NotificationCommand = keyof typeof notificationCommands

type NotificationCommandState =
  | { status: 'idle' }
  | { status: 'pending'; command: NotificationCommand }
  | { status: 'error'; command: NotificationCommand; error: unknown }

const idle: NotificationCommandState = { status: 'idle' }

/**
 * What the viewer does about all notifications, one command at a time. It is done once what is on screen has
 * been read again; a failure is the caller's to show.
 */
export function useNotificationCommands() {
  const session = useAuthSession()
  const userId = session.user?.id ?? null
  const queryClient = useQueryClient()
  const [state, setState] = useState(idle)
  const operation = useScopedOperation(userId)

  // biome-ignore lint/correctness/useExhaustiveDependencies: for another viewer it begins anew
  useLayoutEffect(() => setState(idle), [userId])

  async function perform(
    command: NotificationCommand,
    signal: AbortSignal,
    visit: AbortSignal,
  ): Promise<NotificationCommandState> {
    setState({ status: 'pending', command })
    try {
      requireSessionUser(session)
      await notificationCommands[command](quietCall({ signal }))
      if (command === 'clear') toast.success('Уведомления очищены')
      return idle
    } catch (error) {
      // Marking as read happens by itself: after the viewer has left, its failure isn't reported.
      if (visit.aborted && command === 'clear') throw error
      return { status: 'error', command, error }
    } finally {
      const queryKey = socialKeys.notifications(sessionScopeKey(session))
      if (!signal.aborted) await refreshQueries(queryClient, { queryKey })
    }
  }

  const run = async (command: NotificationCommand): Promise<void> => {
    await operation.run((signal, visit) => perform(command, signal, visit), setState)
  }
  return { state, run }
}
