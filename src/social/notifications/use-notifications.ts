/*
 * Joins the unread count, the list and the commands for one panel.
 */
import { useQuery } from '@tanstack/react-query'
import { useEffect, useEffectEvent } from 'react'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { notificationsQuery, unreadCountQuery } from './notifications-api'
import { useNotificationCommands } from './use-notification-commands'

/** The viewer's notifications. Opening the panel marks them as read. */
export function useNotifications(isOpen: boolean) {
  const session = useAuthSession()
  const isSignedIn = session.status === 'authenticated'
  const unreadCount = useQuery(unreadCountQuery(session))
  // The count loads for any signed-in viewer, the list only once the panel is open.
  const list = useQuery({ ...notificationsQuery(session), enabled: isSignedIn && isOpen })
  const commands = useNotificationCommands()

  // Requiring no error stops a loop: after a failure the count stays above 0, and the command
  // would be sent again as soon as it stopped pending.
  const hasVisibleUnread =
    isSignedIn &&
    isOpen &&
    list.isSuccess &&
    unreadCount.isSuccess &&
    unreadCount.data > 0 &&
    !commands.pending &&
    commands.error === null
  // An effect event sees the latest commands without being a dependency, so the effect runs only
  // when the condition changes.
  const markRead = useEffectEvent(() => void commands.run('mark-read'))
  useEffect(() => {
    if (hasVisibleUnread) markRead()
  }, [hasVisibleUnread])

  return { list, unreadCount, commands }
}
