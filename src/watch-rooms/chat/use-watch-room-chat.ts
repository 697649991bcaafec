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
  /** How many messages the room remembers. */
  historyLimit: number
  /** Whether the room's channel took the message. */
  onSendRaw: (body: string, messageId: string) => boolean
}

/** What is said in one room. Own messages stand there at once, and say how far they have come. */
export function useWatchRoomChat(options: RoomChatOptions) {
  const { roomId, currentUser, historyLimit, onSendRaw } = options
  /** What the server has told. */
  const [heard, setHeard] = useState<readonly WatchChatEntry[]>([])
  const outbox = useOutbox(['room', roomId], (own) => heard.some(({ id }) => id === own.id))
  const [historyState, setHistoryState] = useState<WatchChatHistoryState>({ status: 'loading' })
  /** How often the history was loaded. Its messages aren't new, and don't fly over the film. */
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
    return mergeWatchChatMessages(own, heard, historyLimit)
  }, [outgoing, heard, currentUser, historyLimit])

  const merge = (incoming: readonly WatchChatEntry[]) =>
    setHeard((current) => mergeWatchChatMessages(current, incoming, historyLimit))
  async function loadHistory(): Promise<void> {
    loading.current?.abort()
    const own = new AbortController()
    loading.current = own
    // What is known stays on screen while it is read again after a lost connection.
    setHistoryState((known) => (known.status === 'ready' ? known : { status: 'loading' }))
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

  /** Whether the message went out. */
  function sendMessage(text: string): boolean {
    const body = trimText(text)
    const id = crypto.randomUUID()
    if (body === '' || !onSendRaw(body, id)) return false
    // It stands last, also when the viewer's clock is behind the server's.
    const time = Math.max(Date.now(), timeAfter(messages))
    outbox.add({ id, body, created_at: new Date(time).toISOString() })
    return true
  }

  /** Sends a message again under its old name: the server may have it after all. */
  function retryMessage(id: string): boolean {
    const message = outgoing.find((one) => one.id === id)
    if (!message || message.isOnItsWay || !onSendRaw(message.body, id)) return false
    outbox.update(id, { isOnItsWay: true, problem: undefined })
    return true
  }

  function addSystemMessage(
    action: WatchChatSystemEntry['action'],
    user: WatchParticipantPayload,
  ): void {
    if (user.id === currentUser.id) return
    setHeard((current) => {
      // It has no time to show. By a clock that is fast, all that is said later would stand above it.
      const timestamp = new Date(timeAfter(current) || Date.now()).toISOString()
      const line = { type: 'system', id: crypto.randomUUID(), user, action, timestamp } as const
      return mergeWatchChatMessages(current, [line], historyLimit)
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
      outbox.update(id, { isOnItsWay: false, problem }),
    /** The lost connection's messages will never be confirmed. */
    markUnconfirmed() {
      for (const { id, isOnItsWay } of outgoing)
        if (isOnItsWay) outbox.update(id, { isOnItsWay: false })
    },
  }
}

const timeAfter = (entries: readonly WatchChatEntry[]) => {
  const last = entries.at(-1)
  return last ? Date.parse(last.timestamp) + 1 : 0
}
