import { useQuery } from '@tanstack/react-query'
import { useEffect, useEffectEvent } from 'react'
import { freshCall } from '@/shared/api/call-options'
import { socialKeys } from '@/shared/api/query-keys'
import { sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { fetchNotifications, fetchNotificationUnreadCount } from './notifications-api'
import { countNews } from './seen-news'
import { useNotificationCommands } from './use-notification-commands'

/** The viewer's notifications. Whatever the viewer has before them in the open panel counts as read. */
export function useNotifications(isOpen: boolean) {
  const session = useAuthSession()
  const scope = sessionScopeKey(session)
  const isSignedIn = session.status === 'authenticated'
  const unreadCountKey = socialKeys.notificationsUnreadCount(scope)
  const unreadCount = useQuery({
    queryKey: unreadCountKey,
    queryFn: ({ signal, client }) =>
      countNews(
        client.getQueryData<number>(unreadCountKey) ?? 0,
        async () => (await fetchNotificationUnreadCount(freshCall({ signal }))).count,
      ),
    enabled: isSignedIn,
  })
  const list = useQuery({
    queryKey: [...socialKeys.notifications(scope), 'list'],
    queryFn: ({ signal }) => fetchNotifications(undefined, freshCall({ signal })),
    enabled: isSignedIn && isOpen,
  })
  const commands = useNotificationCommands()

  const hasNewInSight =
    isSignedIn &&
    isOpen &&
    list.isSuccess &&
    unreadCount.isSuccess &&
    unreadCount.data > 0 &&
    !commands.pending &&
    commands.error === null
  const markRead = useEffectEvent(() => void commands.run('mark-read'))
  useEffect(() => {
    if (hasNewInSight) markRead()
  }, [hasNewInSight])

  return { list, unreadCount, commands }
}
