import { type QueryKey, useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef, useState } from 'react'
import { describeError } from '@/shared/api/error-texts'
import { ApiTransportError, AppError, isAbortError } from '@/shared/api/errors'
import { refreshQueries } from '@/shared/api/refresh'
import { toastError } from '@/shared/api/report-error'
import { readDraft, writeDraft } from '@/shared/drafts/drafts'
import { viewerSignal } from '@/shared/session/viewer-signal'
import { type ChatKey, type ChatMessage, type OutgoingMessage, useOutbox } from './use-outbox'

/** The newest sending of each chat. The next one waits for its end, so that messages arrive in their order. */
const sendings = new Map<string, Promise<void>>()

interface SendingOptions {
  chat: ChatKey
  /** Under which the chat's messages are read. */
  queryKey: QueryKey
  /** Settles once the chat holds the message. */
  deliver: (body: string, signal: AbortSignal) => Promise<void>
}

/** Sends messages by requests, one after the other, and each once: the chat itself tells what has arrived. */
export function useSending({ chat, queryKey, deliver }: SendingOptions) {
  const queryClient = useQueryClient()
  const readChat = () => queryClient.getQueryData<{ items: ChatMessage[] }>(queryKey)?.items ?? []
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

  async function hasArrived(message: OutgoingMessage): Promise<boolean> {
    await refreshQueries(queryClient, { queryKey })
    const error = queryClient.getQueryState(queryKey)?.error
    // Nobody can tell yet, as when an answer gets lost.
    if (error) throw new ApiTransportError(error)
    return isHeld(message)
  }
  async function sendOnce(message: OutgoingMessage, signal: AbortSignal): Promise<void> {
    if (message.sentAfter !== undefined && (await hasArrived(message))) return
    // Somebody else may have signed in since.
    signal.throwIfAborted()
    const sentAfter = readChat().at(-1)?.created_at ?? ''
    outbox.update(message.id, { sentAfter })
    try {
      await deliver(message.body, signal)
    } catch (error) {
      // The answer may have got lost.
      const isRefusal = error instanceof AppError || isAbortError(error)
      if (isRefusal || !(await hasArrived({ ...message, sentAfter }))) throw error
    }
  }

  const isOpen = useRef(false)
  useEffect(() => {
    isOpen.current = true
    return () => {
      isOpen.current = false
    }
  }, [])
  /** Why the text that is in the field again wasn't taken; null once something is sent. */
  const [refusal, setRefusal] = useState<string | null>(null)
  /** What got no answer may have arrived, so it isn't written anew. Nothing takes the place of what is being written. */
  function takeBack({ id, sender_id, body }: OutgoingMessage, error: unknown): boolean {
    const field = JSON.stringify(['message', ...chat])
    if (!(error instanceof AppError) || readDraft(sender_id, field)) return false
    outbox.remove(id)
    writeDraft(sender_id, field, body)
    return true
  }
  async function sendAfter(previous: Promise<void> | undefined, message: OutgoingMessage) {
    const signal = viewerSignal()
    await previous
    try {
      await sendOnce(message, signal)
      if (!signal.aborted) outbox.remove(message.id)
    } catch (error) {
      if (signal.aborted) return
      const problem = describeError(error)
      if (takeBack(message, error)) setRefusal(problem)
      else outbox.update(message.id, { isOnItsWay: false, problem })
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

export type Sending = ReturnType<typeof useSending>
