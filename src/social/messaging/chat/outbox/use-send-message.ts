import { type QueryKey, useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef, useState } from 'react'
import { ApiTransportError, AppError, isAbortError } from '@/shared/api/errors/api-errors'
import { describeError } from '@/shared/api/errors/error-messages'
import { toastError } from '@/shared/api/errors/toast-error'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { readDraft, writeDraft } from '@/shared/drafts/drafts'
import { sessionSignal } from '@/shared/session/session-signal'
import { type ChatKey, type ChatMessage, type OutgoingMessage, useOutbox } from './use-outbox'

/** The newest sending of each chat. The next one waits for its end, so that messages arrive in their order. */
const sendings = new Map<string, Promise<void>>()

interface ChatPage {
  items: ChatMessage[]
}

interface SendingOptions {
  chat: ChatKey
  /** Under which the chat's messages are read. */
  queryKey: QueryKey
  /** What is read again after each sending; the chat belongs to it. */
  changedKey?: QueryKey
  /** Resolves to the message as the chat holds it. */
  post: (body: string, signal: AbortSignal) => Promise<ChatMessage>
}

/**
 * A message stands in the outbox at once, and goes out after the one before it. What the server takes is in the chat
 * from then on; what it refuses goes back into the field. When the answer gets lost, the chat is read again, and tells
 * whether it holds the message. If nobody can tell, the viewer may repeat it; the chat is then asked first.
 */
export function useSendMessage({ chat, queryKey, changedKey = queryKey, post }: SendingOptions) {
  const queryClient = useQueryClient()
  const readChat = () => queryClient.getQueryData<ChatPage>(queryKey)?.items ?? []
  /** The server gives a message another id, so it is known by its words. They may also stand further up. */
  const isHeld = ({ sender_id, body, sentAfter }: OutgoingMessage) => {
    if (sentAfter === undefined) return false
    const isOlder = (date: string) => Date.parse(date) <= Date.parse(sentAfter)
    return readChat().some(
      (message) =>
        message.sender_id === sender_id && message.body === body && !isOlder(message.created_at),
    )
  }
  const outbox = useOutbox(chat, isHeld)
  /** Why the text that is in the field again wasn't taken; null once something is sent. */
  const [refusal, setRefusal] = useState<string | null>(null)
  const isOpen = useRef(false)
  useEffect(() => {
    isOpen.current = true
    return () => {
      isOpen.current = false
    }
  }, [])

  async function hasArrived(message: OutgoingMessage): Promise<boolean> {
    await invalidateQueries(queryClient, { queryKey })
    const error = queryClient.getQueryState(queryKey)?.error
    // Nobody can tell yet, as when an answer gets lost.
    if (error) throw new ApiTransportError(error)
    return isHeld(message)
  }
  function showInChat(said: ChatMessage): void {
    queryClient.setQueryData<ChatPage>(queryKey, (page) => {
      const isThere = page?.items.some(({ id }) => id === said.id)
      return page && !isThere ? { ...page, items: [...page.items, said] } : page
    })
  }
  async function deliver(message: OutgoingMessage, signal: AbortSignal): Promise<void> {
    const wasSentBefore = message.sentAfter !== undefined
    if (wasSentBefore && (await hasArrived(message))) return
    // Somebody else may have signed in since.
    signal.throwIfAborted()
    const sentAfter = readChat().at(-1)?.created_at ?? ''
    outbox.update(message.id, { sentAfter })
    try {
      showInChat(await post(message.body, signal))
    } catch (error) {
      const isAnswered = error instanceof AppError || isAbortError(error)
      if (isAnswered || !(await hasArrived({ ...message, sentAfter }))) throw error
    } finally {
      // This ends a read under way: its reply may not hold the message yet, and would take it away again.
      void queryClient.invalidateQueries({ queryKey: changedKey })
    }
  }

  function refuse({ id, sender_id, body }: OutgoingMessage, reason: string): void {
    const field = JSON.stringify(['message', ...chat])
    // Nothing takes the place of what is being written.
    if (readDraft(sender_id, field)) {
      outbox.update(id, { isOnItsWay: false, problem: reason })
      return
    }
    outbox.remove(id)
    writeDraft(sender_id, field, body)
    setRefusal(reason)
  }
  async function sendAfter(previous: Promise<void> | undefined, message: OutgoingMessage) {
    const signal = sessionSignal()
    await previous
    try {
      await deliver(message, signal)
      if (!signal.aborted) outbox.remove(message.id)
    } catch (error) {
      if (signal.aborted) return
      if (error instanceof AppError) refuse(message, describeError(error))
      else outbox.update(message.id, { isOnItsWay: false })
      if (!isOpen.current) void toastError(error)
    }
  }
  const start = (message: OutgoingMessage) => {
    const line = JSON.stringify([message.sender_id, ...chat])
    sendings.set(line, sendAfter(sendings.get(line), message))
  }

  return {
    outbox,
    refusal,
    send(body: string): void {
      setRefusal(null)
      start(outbox.add({ id: crypto.randomUUID(), body, created_at: new Date().toISOString() }))
    },
    retry(message: OutgoingMessage): void {
      outbox.update(message.id, { isOnItsWay: true, problem: undefined })
      start(message)
    },
  }
}

export type MessageSending = ReturnType<typeof useSendMessage>
