import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import type { RealtimeConnectionError } from '@/shared/api/errors'
import { messageKeys, resetUserScopedQueries, socialKeys } from '@/shared/api/query-keys'
import { openTicketedSocket } from '@/shared/api/realtime/ticketed-socket'
import { useReconnectingWebSocket } from '@/shared/api/realtime/use-reconnecting-web-socket'
import { refreshQueries } from '@/shared/api/refresh'
import { requireValid } from '@/shared/contracts/require-valid'
import {
  isUserRealtimeEvent,
  type UserRealtimeEvent,
} from '@/shared/contracts/viewer-events.contract'
import { toast } from '@/shared/ui/toast'
import type { SessionScope } from '../session-scope'

export function openUserRealtimeSocket(signal: AbortSignal): Promise<WebSocket> {
  const channel = { path: '/me/realtime', ticketProblem: 'Invalid user realtime ticket' }
  return openTicketedSocket(channel, signal)
}

export function parseUserRealtimeEvent(value: unknown): UserRealtimeEvent {
  return requireValid(value, isUserRealtimeEvent, 'Invalid user realtime event')
}

export function refreshAfterEvent(
  queryClient: QueryClient,
  scope: SessionScope,
  { type }: UserRealtimeEvent,
): void {
  const refresh = (queryKey: readonly unknown[]) => void refreshQueries(queryClient, { queryKey })
  switch (type) {
    case 'direct_messages_changed':
      refresh(messageKeys.conversations(scope))
      refresh(socialKeys.notifications(scope))
      return
    case 'notifications_changed':
      refresh(socialKeys.notifications(scope))
      return
    case 'global_chat_changed':
      refresh(messageKeys.globalChat(scope))
      return
    case 'social_access_changed':
      void resetUserScopedQueries(queryClient, scope)
      return
    case 'pong':
  }
}

/** Keeps what the signed-in viewer sees up to date, as long as the page lives. */
export function UserRealtimeBridge({ userId }: { userId: string }) {
  const queryClient = useQueryClient()
  const scope = ['authenticated', userId] as const
  const [failure, setFailure] = useState<RealtimeConnectionError>()
  const { reconnect } = useReconnectingWebSocket({
    key: userId,
    enabled: true,
    connect: openUserRealtimeSocket,
    parseMessage: parseUserRealtimeEvent,
    onMessage: (event) => refreshAfterEvent(queryClient, scope, event),
    onOpen: () => {
      setFailure(undefined)
      // Nobody told us of what changed while the channel was down.
      void resetUserScopedQueries(queryClient, scope)
    },
    onConnectionError: setFailure,
  })

  const toastId = `user-realtime:${userId}`
  useEffect(() => {
    if (!failure) {
      toast.dismiss(toastId)
      return
    }
    const text = failure.retryable
      ? 'Нет соединения. Пробуем снова…'
      : 'Не удалось подключиться. Попробуйте ещё раз.'
    toast.error(text, {
      id: toastId,
      duration: Number.POSITIVE_INFINITY,
      action: { label: 'Повторить', onClick: reconnect },
    })
  }, [failure, toastId, reconnect])
  useEffect(() => () => toast.dismiss(toastId), [toastId])
  return null
}
