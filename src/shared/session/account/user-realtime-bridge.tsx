import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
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

const problemTexts = {
  trying: 'Нет соединения. Пробуем снова…',
  'given up': 'Не удалось подключиться. Попробуйте ещё раз.',
}

/** Keeps what the signed-in viewer sees up to date, as long as the page lives. */
export function UserRealtimeBridge({ userId }: { userId: string }) {
  const queryClient = useQueryClient()
  const scope = ['authenticated', userId] as const
  /** Stays the same from one vain attempt to the next: a notice that was closed doesn't come again for each. */
  const [problem, setProblem] = useState<'trying' | 'given up'>()
  const { reconnect } = useReconnectingWebSocket({
    key: userId,
    enabled: true,
    connect: openUserRealtimeSocket,
    parseMessage: parseUserRealtimeEvent,
    onMessage: (event) => refreshAfterEvent(queryClient, scope, event),
    onOpen: () => {
      setProblem(undefined)
      // Nobody told us of what changed while the channel was down.
      void resetUserScopedQueries(queryClient, scope)
    },
    onConnectionError: ({ retryable }) => setProblem(retryable ? 'trying' : 'given up'),
  })

  const toastId = `user-realtime:${userId}`
  useEffect(() => {
    if (!problem) {
      toast.dismiss(toastId)
      return
    }
    const retry = () => {
      setProblem(undefined)
      reconnect()
    }
    toast.error(problemTexts[problem], {
      id: toastId,
      duration: Number.POSITIVE_INFINITY,
      action: { label: 'Повторить', onClick: retry },
    })
  }, [problem, toastId, reconnect])
  useEffect(() => () => toast.dismiss(toastId), [toastId])
  return null
}
