import { useEffect, useMemo, useRef, useState } from 'react'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { trimText } from '@/shared/contracts/tables/text'
import type {
  WatchChatMessagePayload,
  WatchParticipantPayload,
} from '@/shared/contracts/watch-rooms.contract'
import { deliveryOf, useOutbox } from '@/social/messaging/chat/outbox/use-outbox'
import { fetchWatchRoomChat } from '../watch-rooms-api'
import {
  mergeWatchChatMessages,
  type WatchChatEntry,
  type WatchChatSystemEntry,
  watchChatEntryFromPayload,
} from './watch-chat-entries'

type WatchChatHistoryState = { status: 'loading' | 'ready' } | { status: 'error'; error: unknown }

interface RoomChatOptions {
  roomId: string
  currentUser: AccountProfileResponse
  /** How many messages the server keeps. */
  historyLimit: number
  /** Returns whether the message was written to the socket. */
  onSendRaw: (body: string, messageId: string) => boolean
}

/** The chat of one room. Own messages appear at once with their delivery state. */
export function useWatchRoomChat(options: RoomChatOptions) {
  const { roomId, currentUser, historyLimit, onSendRaw } = options
  /** The entries received from the server. */
  const [received, setReceived] = useState<readonly WatchChatEntry[]>([])
  const outbox = useOutbox(['room', roomId], (own) => received.some(({ id }) => id === own.id))
  const [historyState, setHistoryState] = useState<WatchChatHistoryState>({ status: 'loading' })
  /** Incremented when the history has loaded, so that its messages don't pop up as new ones. */
  const [historyVersion, setHistoryVersion] = useState(0)
  const loading = useRef<AbortController>(null)
  useEffect(() => () => loading.current?.abort(), [])

  const { messages: outgoing } = outbox
  const messages = useMemo(() => {
    const own = outgoing.map((message) => ({
      type: 'message' as const,
      id: message.id,
      senderId: message.sender_id,
      sender: currentUser,
      text: message.body,
      timestamp: message.created_at,
      own: true,
      delivery: deliveryOf(message),
    }))
    return mergeWatchChatMessages(own, received, historyLimit)
  }, [outgoing, received, currentUser, historyLimit])

  const merge = (incoming: readonly WatchChatEntry[]) =>
    setReceived((current) => mergeWatchChatMessages(current, incoming, historyLimit))
  async function loadHistory(): Promise<void> {
    loading.current?.abort()
    const own = new AbortController()
    loading.current = own
    // After a reconnect the chat stays visible while the history is refetched.
    setHistoryState((current) => (current.status === 'ready' ? current : { status: 'loading' }))
    try {
      const history = await fetchWatchRoomChat(roomId, own.signal)
      if (own.signal.aborted) return
      merge(history.map((message) => watchChatEntryFromPayload(message, currentUser.id)))
      setHistoryVersion((version) => version + 1)
      setHistoryState({ status: 'ready' })
    } catch (error) {
      if (!own.signal.aborted) setHistoryState({ status: 'error', error })
    }
  }

  /** Returns whether the message was sent. */
  function sendMessage(text: string): boolean {
    const body = trimText(text)
    const id = crypto.randomUUID()
    if (body === '' || !onSendRaw(body, id)) return false
    // Keeps the message last even if the viewer's clock is behind the server's.
    const time = Math.max(Date.now(), timestampAfter(messages))
    outbox.add({ id, body, created_at: new Date(time).toISOString() })
    return true
  }

  /** Sends the same id again: the server may already have the message. */
  function retryMessage(id: string): boolean {
    const message = outgoing.find((one) => one.id === id)
    if (!message || message.isSending || !onSendRaw(message.body, id)) return false
    outbox.update(id, { isSending: true, problem: undefined })
    return true
  }

  function addSystemMessage(
    action: WatchChatSystemEntry['action'],
    user: WatchParticipantPayload,
  ): void {
    if (user.id === currentUser.id) return
    setReceived((current) => {
      // The event has no timestamp. The viewer's clock may be ahead, and would place it below later messages.
      const timestamp = new Date(timestampAfter(current) || Date.now()).toISOString()
      const entry = { type: 'system', id: crypto.randomUUID(), user, action, timestamp } as const
      return mergeWatchChatMessages(current, [entry], historyLimit)
    })
  }

  return {
    messages,
    outbox,
    historyVersion,
    historyState,
    loadHistory,
    sendMessage,
    retryMessage,
    addSystemMessage,
    addIncomingMessage: (message: WatchChatMessagePayload) =>
      merge([watchChatEntryFromPayload(message, currentUser.id)]),
    rejectMessage: (id: string, problem: string) =>
      outbox.update(id, { isSending: false, problem }),
    /** The server won't confirm messages that were sent over a lost connection. */
    markUnconfirmed() {
      for (const { id, isSending } of outgoing)
        if (isSending) outbox.update(id, { isSending: false })
    },
  }
}

const timestampAfter = (entries: readonly WatchChatEntry[]) => {
  const last = entries.at(-1)
  return last ? Date.parse(last.timestamp) + 1 : 0
}
