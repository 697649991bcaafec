import { useLayoutEffect } from 'react'
import { useDraft } from '@/shared/drafts/use-draft'
import { useAuthSession } from '@/shared/session/use-auth-session'

/** By which a chat's texts are kept. People may change their usernames, so it has their id, or null until that is known. */
export type ChatKey =
  | readonly ['global']
  | readonly ['direct', partnerId: string | null]
  | readonly ['room', roomId: string]

/** How far an own message has come. "uncertain": nobody has said whether the server has it. */
export type Delivery =
  { status: 'pending' | 'confirmed' | 'uncertain' } | { status: 'rejected'; reason: string }

export interface ChatMessage {
  id: string
  sender_id: string
  body: string
  created_at: string
}

/** The viewer has sent it off, and its chat doesn't hold it yet. */
export interface OutgoingMessage extends ChatMessage {
  /** Left out where drafts are stored: only the page that sends a message knows what becomes of it. */
  isOnItsWay?: boolean
  /** Why it hasn't arrived, when that is known. */
  problem?: string | undefined
  /** When the chat's last message had been written before this one was sent; absent until then. */
  sentAfter?: string
}

export function deliveryOf({ isOnItsWay, problem }: OutgoingMessage): Delivery {
  if (isOnItsWay) return { status: 'pending' }
  return problem === undefined ? { status: 'uncertain' } : { status: 'rejected', reason: problem }
}

const nothing: readonly OutgoingMessage[] = []

/**
 * What the viewer has said in a chat that doesn't hold it yet. It stands there at once, and leaves the outbox as soon
 * as the chat does hold it, however that comes to be known: like a draft it outlives its page.
 */
export function useOutbox(chat: ChatKey, isHeld: (message: OutgoingMessage) => boolean) {
  const sender_id = useAuthSession().user?.id ?? ''
  const { value: messages, setValue: setMessages } = useDraft(['outbox', ...chat], nothing)
  const remove = (id: string) => setMessages((all) => all.filter((message) => message.id !== id))
  useLayoutEffect(() => {
    for (const message of messages) if (isHeld(message)) remove(message.id)
  })
  return {
    chat,
    messages,
    remove,
    add(message: Pick<OutgoingMessage, 'id' | 'body' | 'created_at'>): OutgoingMessage {
      const own = { ...message, sender_id, isOnItsWay: true }
      setMessages((all) => [...all, own])
      return own
    },
    update: (id: string, change: Partial<OutgoingMessage>) =>
      setMessages((all) =>
        all.map((message) => (message.id === id ? { ...message, ...change } : message)),
      ),
  }
}

export type Outbox = ReturnType<typeof useOutbox>
