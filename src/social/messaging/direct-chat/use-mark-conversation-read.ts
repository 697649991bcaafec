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

/** What has been asked for one viewer and one partner. */
interface ReadMark {
  userId: string
  username: string
  /** Ends when the conversation is left. What has been sent still goes through. */
  visit: AbortController
  requestedMessageId: string | null
  /** Set while the server is being told. */
  telling?: Promise<void> | undefined
}

/**
 * Tells the server that the viewer has read a conversation, each time it holds something newer. What comes in
 * while a request is on its way is told with one more.
 */
export function useMarkConversationRead(username: string, newestUnreadId: string | null): void {
  const session = useAuthSession()
  const queryClient = useQueryClient()
  const userId = session.user?.id
  const current = useRef<ReadMark>(null)

  useLayoutEffect(() => {
    if (userId === undefined || username === '') return
    const visit = new AbortController()
    const mark: ReadMark = { userId, username, visit, requestedMessageId: null }
    current.current = mark
    return () => {
      visit.abort()
      if (current.current === mark) current.current = null
    }
  }, [userId, username])

  const markRead = useEffectEvent((messageId: string) => {
    const mark = current.current
    if (mark?.userId !== userId || mark?.username !== username) return
    if (mark.requestedMessageId === messageId) return
    mark.requestedMessageId = messageId
    mark.telling ??= tellServer(mark).finally(() => {
      mark.telling = undefined
    })
  })
  const tellServer = async (mark: ReadMark) => {
    const visit = mark.visit.signal
    const signal = sessionSignal()
    try {
      requireSessionUser(session, mark.userId)
      for (let told: string | null = null; told !== mark.requestedMessageId; ) {
        told = mark.requestedMessageId
        await markConversationRead(mark.username, withoutToast({ signal }))
        reportMarkedRead()
        await invalidateQueries(queryClient, {
          queryKey: messageKeys.conversations(['authenticated', mark.userId]),
        })
        if (visit.aborted) return
      }
    } catch (error) {
      if (!visit.aborted && !signal.aborted) toastError(error)
    }
  }

  useEffect(() => {
    if (newestUnreadId !== null) markRead(newestUnreadId)
  }, [newestUnreadId])

  const look = useEffectEvent(async () => {
    const queryKey = messageKeys.conversation(username, sessionScopeKey(session))
    const thread = queryClient.getQueryCache().find<MessageHistory>({ queryKey })
    // Another read may take the place of the one under way.
    while (thread?.promise) await thread.promise.catch(() => {})
    const unreadId = findNewestUnread(thread?.state.data?.items ?? [], userId)
    if (unreadId !== null && document.visibilityState === 'visible') markRead(unreadId)
    await current.current?.telling
  })
  useEffect(() => registerReadMarker(() => look()), [])
}
