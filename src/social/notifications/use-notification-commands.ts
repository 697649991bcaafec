import { useQueryClient } from '@tanstack/react-query'
import { useLayoutEffect, useRef, useState } from 'react'
import { quietCall } from '@/shared/api/call-options'
import { socialKeys } from '@/shared/api/query-keys'
import { refreshQueries } from '@/shared/api/refresh'
import { requireSessionUser } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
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
  const userId = session.user?.id
  const queryClient = useQueryClient()
  const [state, setState] = useState(idle)
  const scope = useRef<{ userId: string; running: AbortController | null }>(null)

  useLayoutEffect(() => {
    setState(idle)
    if (userId === undefined) return
    const own = { userId, running: null as AbortController | null }
    scope.current = own
    return () => {
      own.running?.abort()
      if (scope.current === own) scope.current = null
    }
  }, [userId])

  async function run(command: NotificationCommand): Promise<void> {
    const own = scope.current
    if (!own || own.running || own.userId !== userId) return
    const running = new AbortController()
    own.running = running
    const isOver = () => scope.current !== own || running.signal.aborted
    setState({ status: 'pending', command })
    let outcome = idle
    try {
      requireSessionUser(session, own.userId)
      await notificationCommands[command](quietCall({ signal: running.signal }))
      if (command === 'clear' && !isOver()) toast.success('Уведомления очищены')
    } catch (error) {
      outcome = { status: 'error', command, error }
    }
    if (isOver()) return
    await refreshQueries(queryClient, {
      queryKey: socialKeys.notifications(['authenticated', own.userId]),
    })
    if (isOver()) return
    own.running = null
    setState(outcome)
  }
  return { state, run }
}
