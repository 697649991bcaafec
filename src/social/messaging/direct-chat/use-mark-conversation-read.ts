/*
 * Tells the server that the viewer has read a conversation and then refreshes the cached
 * conversation list. One mutable record per viewer and partner holds the last message id asked for
 * and the running promise, so that overlapping triggers share one request loop. The triggers are a
 * new unread id from the caller and the read marker registered with the notifications code, which
 * looks into the query cache itself. Both end in requestRead.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react'
import { toastError } from '@/shared/api/errors/toast-error'
import { withoutToast } from '@/shared/api/http/request-options'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { messageKeys } from '@/shared/api/queries/query-keys'
import { requireSessionUser, sessionScopeKey } from '@/shared/session/session-scope'
import { sessionSignal } from '@/shared/session/session-signal'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { registerReadMarker, reportMarkedRead } from '@/social/notifications/count-unread'
import { markConversationRead } from '../conversations-api'
import { findNewestUnread, type MessageHistory } from './message-history'

/** The requests for one viewer and one partner. */
interface ReadRequests {
  userId: string
  username: string
  /** Aborted when the conversation is closed. Requests that have been sent still complete. */
  unmount: AbortController
  /**
   * The newest message a request was asked for, or null before the first one. The loop compares it
   * with what it has sent.
   */
  requestedMessageId: string | null
  /** Set while requests are running. */
  running?: Promise<void> | undefined
}

/**
 * Marks the conversation as read whenever it has a newer unread message. Messages that arrive during a request are
 * covered by one more request.
 */
export function useMarkConversationRead(username: string, newestUnreadId: string | null): void {
  const session = useAuthSession()
  const queryClient = useQueryClient()
  const userId = session.user?.id
  const current = useRef<ReadRequests>(null)

  // A layout effect runs before the ordinary effects below, so the record for the current pair
  // exists when requestRead looks it up. Cleanup clears the ref only if it still holds its own
  // record.
  useLayoutEffect(() => {
    if (userId === undefined || username === '') return
    const unmount = new AbortController()
    const requests: ReadRequests = { userId, username, unmount, requestedMessageId: null }
    current.current = requests
    return () => {
      unmount.abort()
      if (current.current === requests) current.current = null
    }
  }, [userId, username])

  // Drops the call if the record belongs to another viewer or partner, or if this message was
  // already asked for. While a loop runs, only the id changes and the loop picks it up.
  const requestRead = useEffectEvent((messageId: string) => {
    const requests = current.current
    if (requests?.userId !== userId || requests?.username !== username) return
    if (requests.requestedMessageId === messageId) return
    requests.requestedMessageId = messageId
    requests.running ??= sendRequests(requests).finally(() => {
      requests.running = undefined
    })
  })
  const sendRequests = async (requests: ReadRequests) => {
    const unmount = requests.unmount.signal
    const signal = sessionSignal()
    try {
      requireSessionUser(session, requests.userId)
      // Say m1 is being sent when m2 and then m3 arrive: the id is now m3, differs from the sent
      // m1, and one more request covers both. With no newer id the loop ends after one round.
      for (let sentId: string | null = null; sentId !== requests.requestedMessageId; ) {
        sentId = requests.requestedMessageId
        await markConversationRead(requests.username, withoutToast({ signal }))
        reportMarkedRead()
        await invalidateQueries(queryClient, {
          queryKey: messageKeys.conversations(['authenticated', requests.userId]),
        })
        // A closed conversation gets no follow-up request, but the list was still refreshed for
        // the one that was sent.
        if (unmount.aborted) return
      }
    } catch (error) {
      if (!unmount.aborted && !signal.aborted) toastError(error)
    }
  }

  useEffect(() => {
    if (newestUnreadId !== null) requestRead(newestUnreadId)
  }, [newestUnreadId])

  const markVisibleRead = useEffectEvent(async () => {
    const queryKey = messageKeys.conversation(username, sessionScopeKey(session))
    const query = queryClient.getQueryCache().find<MessageHistory>({ queryKey })
    // A running fetch may be replaced by another one.
    while (query?.promise) await query.promise.catch(() => {})
    // Reads the cache instead of the rendered props, because the fetch just awaited may not have
    // been rendered yet.
    const unreadId = findNewestUnread(query?.state.data?.items ?? [], userId)
    if (unreadId !== null && document.visibilityState === 'visible') requestRead(unreadId)
    // Lets the caller of the marker wait until the running requests are done.
    await current.current?.running
  })
  useEffect(() => registerReadMarker(() => markVisibleRead()), [])
}
