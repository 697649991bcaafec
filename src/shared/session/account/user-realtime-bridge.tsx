/*
 * Keeps a WebSocket open for the signed-in user and turns its events into refetches of cached
 * queries. `useReconnectingWebSocket` opens the socket, passes messages through
 * `parseUserRealtimeEvent` and hands the events to `handleRealtimeEvent`. Only the type of an
 * event is used: it tells which queries are out of date, and they fetch the data themselves.
 */
import { type QueryClient, type QueryKey, useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import {
  connectionLostText,
  isUnauthorizedError,
  RealtimeConnectionError,
} from '@/shared/api/errors/api-errors'
import { invalidateUnlessBackingOff } from '@/shared/api/queries/invalidate-queries'
import { resetUserScopedQueries } from '@/shared/api/queries/invalidation-rules'
import { messageKeys, socialKeys } from '@/shared/api/queries/query-keys'
import { openTicketedSocket } from '@/shared/api/realtime/ticketed-socket'
import { useReconnectingWebSocket } from '@/shared/api/realtime/use-reconnecting-web-socket'
import { requireValid } from '@/shared/contracts/require-valid'
import {
  isUserRealtimeEvent,
  type UserRealtimeEvent,
} from '@/shared/contracts/viewer-events.contract'
import { toast } from '@/shared/ui/toasts/toast'
import type { SessionScope } from '../session-scope'

/**
 * A 401 becomes a retryable connection error, so that reconnecting goes on. Other errors are
 * passed on unchanged, such as the final one for an invalid ticket.
 */
export async function openUserRealtimeSocket(signal: AbortSignal): Promise<WebSocket> {
  const channel = { path: '/me/realtime', ticketProblem: 'Invalid user realtime ticket' }
  try {
    return await openTicketedSocket(channel, signal)
  } catch (error) {
    // The session check after the 401 response has found the user still signed in.
    if (isUnauthorizedError(error)) throw new RealtimeConnectionError(true, error)
    throw error
  }
}

export function parseUserRealtimeEvent(value: unknown): UserRealtimeEvent {
  return requireValid(value, isUserRealtimeEvent, 'Invalid user realtime event')
}

export function handleRealtimeEvent(
  queryClient: QueryClient,
  scope: SessionScope,
  { type }: UserRealtimeEvent,
): void {
  // Keys match by prefix, so the key of all conversations also covers a single one.
  const invalidate = (queryKey: QueryKey) => void invalidateUnlessBackingOff(queryClient, queryKey)
  switch (type) {
    case 'direct_messages_changed':
      invalidate(messageKeys.conversations(scope))
      invalidate(socialKeys.notifications(scope))
      return
    case 'notifications_changed':
      invalidate(socialKeys.notifications(scope))
      return
    case 'global_chat_changed':
      invalidate(messageKeys.globalChat(scope))
      return
    case 'social_access_changed':
      // A change of access isn't limited to one kind of data, so the reset covers the user's scope
      // instead of single keys.
      void resetUserScopedQueries(queryClient, scope)
      return
    case 'pong':
  }
}

/** Refetches data when the server reports changes over the WebSocket. */
export function UserRealtimeBridge({ userId }: { userId: string }) {
  const queryClient = useQueryClient()
  const scope = ['authenticated', userId] as const
  // One id per user, so that the toast of an error can be dismissed when the socket opens or the
  // bridge unmounts.
  const toastId = `user-realtime:${userId}`
  const { reconnect } = useReconnectingWebSocket({
    key: userId,
    enabled: true,
    connect: openUserRealtimeSocket,
    parseMessage: parseUserRealtimeEvent,
    onMessage: (event) => handleRealtimeEvent(queryClient, scope, event),
    onOpen: () => {
      toast.dismiss(toastId)
      // Changes while disconnected weren't reported.
      void resetUserScopedQueries(queryClient, scope)
    },
    // A retryable failure is followed by another attempt. After a final one, the button starts the
    // connection again.
    onConnectionError({ retryable }) {
      toast.error(retryable ? connectionLostText : 'Не удалось подключиться. Попробуйте ещё раз.', {
        id: toastId,
        duration: Number.POSITIVE_INFINITY,
        action: { label: 'Повторить', onClick: () => reconnect() },
      })
    },
  })
  // Otherwise the toast, which never expires, would stay after the user has signed out.
  useEffect(() => () => toast.dismiss(toastId), [toastId])
  return null
}
