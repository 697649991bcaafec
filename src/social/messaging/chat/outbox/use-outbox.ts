import { useLayoutEffect } from 'react'
import { useDraft } from '@/shared/drafts/use-draft'
import { useAuthSession } from '@/shared/session/use-auth-session'

/** Identifies a chat's drafts and outbox. Uses the partner's id, since usernames change; null until it is known. */
export type ChatKey =
  | readonly ['global']
  | readonly ['direct', partnerId: string | null]
  | readonly ['room', roomId: string]

/** The delivery state of an own message. "uncertain": the response was lost. */
export type Delivery =
  { status: 'pending' | 'confirmed' | 'uncertain' } | { status: 'rejected'; reason: string }

export interface ChatMessage {
  id: string
  sender_id: string
  body: string
  created_at: string
}

/** An own message that the chat's data doesn't contain yet. */
export interface OutgoingMessage extends ChatMessage {
  /** Not stored with the drafts: only the page that sends the message knows its outcome. */
  isSending?: boolean
  /** Why the server rejected it. */
  problem?: string | undefined
  /** The timestamp of the chat's last message when this one was sent; undefined until then. */
  sentAfter?: string
}

export function deliveryOf({ isSending, problem }: OutgoingMessage): Delivery {
  if (isSending) return { status: 'pending' }
  return problem === undefined ? { status: 'uncertain' } : { status: 'rejected', reason: problem }
}

const emptyOutbox: readonly OutgoingMessage[] = []

/**
 * The messages that the viewer has sent and the chat's data doesn't contain yet. They are stored like drafts, so they
 * outlive the page, and are removed once the chat contains them.
 */
export function useOutbox(chat: ChatKey, isInChat: (message: OutgoingMessage) => boolean) {
  const sender_id = useAuthSession().user?.id ?? ''
  const { value: messages, setValue: setMessages } = useDraft(['outbox', ...chat], emptyOutbox)
  const remove = (id: string) => setMessages((all) => all.filter((message) => message.id !== id))
  useLayoutEffect(() => {
    for (const message of messages) if (isInChat(message)) remove(message.id)
  })
  return {
    chat,
    messages,
    remove,
    add(message: Pick<OutgoingMessage, 'id' | 'body' | 'created_at'>): OutgoingMessage {
      const outgoing = { ...message, sender_id, isSending: true }
      setMessages((all) => [...all, outgoing])
      return outgoing
    },
    update: (id: string, change: Partial<OutgoingMessage>) =>
      setMessages((all) =>
        all.map((message) => (message.id === id ? { ...message, ...change } : message)),
      ),
  }
}

export type Outbox = ReturnType<typeof useOutbox>
