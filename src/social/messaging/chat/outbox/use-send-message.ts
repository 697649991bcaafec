import { type QueryKey, useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef, useState } from 'react'
import { ApiTransportError, AppError, isAbortError } from '@/shared/api/errors/api-errors'
import { describeError } from '@/shared/api/errors/error-messages'
import { toastError } from '@/shared/api/errors/toast-error'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { readDraft, writeDraft } from '@/shared/drafts/drafts'
import { sessionSignal } from '@/shared/session/session-signal'
import { type ChatKey, type ChatMessage, type OutgoingMessage, useOutbox } from './use-outbox'

/** The last send of each chat. The next one waits for it, so that messages arrive in order. */
const lastSends = new Map<string, Promise<void>>()

interface ChatPage {
  items: ChatMessage[]
}

interface SendOptions {
  chat: ChatKey
  /** The query with the chat's messages. */
  queryKey: QueryKey
  /** The query to invalidate after each send; it includes the chat's own. */
  changedKey?: QueryKey
  /** Resolves to the message as stored by the server. */
  post: (body: string, signal: AbortSignal) => Promise<ChatMessage>
}

/**
 * Optimistic sending. A message appears in the outbox at once and is sent after the one before it. When the server
 * accepts it, it joins the chat; when the server rejects it, its text returns to the field. When the response is lost,
 * the chat is refetched to see whether the message has arrived. If that fails too, the viewer can retry, which checks
 * again first.
 */
export function useSendMessage({ chat, queryKey, changedKey = queryKey, post }: SendOptions) {
  const queryClient = useQueryClient()
  const getMessages = () => queryClient.getQueryData<ChatPage>(queryKey)?.items ?? []
  /**
   * The server assigns another id, so the message is recognised by its text. An older message may have the same text.
   */
  const isInChat = ({ sender_id, body, sentAfter }: OutgoingMessage) => {
    if (sentAfter === undefined) return false
    const isOlder = (date: string) => Date.parse(date) <= Date.parse(sentAfter)
    return getMessages().some(
      (message) =>
        message.sender_id === sender_id && message.body === body && !isOlder(message.created_at),
    )
  }
  const outbox = useOutbox(chat, isInChat)
  /** Why the server rejected the text that is in the field again; null after the next send. */
  const [rejection, setRejection] = useState<string | null>(null)
  const isMounted = useRef(false)
  useEffect(() => {
    isMounted.current = true
    return () => {
      isMounted.current = false
    }
  }, [])

  async function hasArrived(message: OutgoingMessage): Promise<boolean> {
    await invalidateQueries(queryClient, { queryKey })
    const error = queryClient.getQueryState(queryKey)?.error
    // It is still unknown whether the message has arrived.
    if (error) throw new ApiTransportError(error)
    return isInChat(message)
  }
  function addToChat(message: ChatMessage): void {
    queryClient.setQueryData<ChatPage>(queryKey, (page) => {
      const isListed = page?.items.some(({ id }) => id === message.id)
      return page && !isListed ? { ...page, items: [...page.items, message] } : page
    })
  }
  async function deliver(message: OutgoingMessage, signal: AbortSignal): Promise<void> {
    const isRetry = message.sentAfter !== undefined
    if (isRetry && (await hasArrived(message))) return
    // Another user may have signed in since.
    signal.throwIfAborted()
    const sentAfter = getMessages().at(-1)?.created_at ?? ''
    outbox.update(message.id, { sentAfter })
    try {
      addToChat(await post(message.body, signal))
    } catch (error) {
      const hasResponse = error instanceof AppError || isAbortError(error)
      if (hasResponse || !(await hasArrived({ ...message, sentAfter }))) throw error
    } finally {
      // Also cancels a running fetch, whose response may not contain the message yet and would remove it.
      void queryClient.invalidateQueries({ queryKey: changedKey })
    }
  }

  function reject({ id, sender_id, body }: OutgoingMessage, reason: string): void {
    const draftKey = JSON.stringify(['message', ...chat])
    // The viewer's new text must not be overwritten.
    if (readDraft(sender_id, draftKey)) {
      outbox.update(id, { isSending: false, problem: reason })
      return
    }
    outbox.remove(id)
    writeDraft(sender_id, draftKey, body)
    setRejection(reason)
  }
  async function sendInOrder(previous: Promise<void> | undefined, message: OutgoingMessage) {
    const signal = sessionSignal()
    await previous
    try {
      await deliver(message, signal)
      if (!signal.aborted) outbox.remove(message.id)
    } catch (error) {
      if (signal.aborted) return
      if (error instanceof AppError) reject(message, describeError(error))
      else outbox.update(message.id, { isSending: false })
      if (!isMounted.current) void toastError(error)
    }
  }
  const start = (message: OutgoingMessage) => {
    const chatId = JSON.stringify([message.sender_id, ...chat])
    lastSends.set(chatId, sendInOrder(lastSends.get(chatId), message))
  }

  return {
    outbox,
    rejection,
    send(body: string): void {
      setRejection(null)
      start(outbox.add({ id: crypto.randomUUID(), body, created_at: new Date().toISOString() }))
    },
    retry(message: OutgoingMessage): void {
      outbox.update(message.id, { isSending: true, problem: undefined })
      start(message)
    },
  }
}

export type MessageSending = ReturnType<typeof useSendMessage>
