import { useEffect, useRef, useState } from 'react'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { trimText } from '@/shared/contracts/tables/text'
import type {
  WatchChatMessagePayload,
  WatchParticipantPayload,
} from '@/shared/contracts/watch-rooms.contract'
import { fetchWatchRoomChat } from '../watch-rooms-api'
import {
  mergeWatchChatMessages,
  type WatchChatDelivery,
  type WatchChatEntry,
  type WatchChatMessage,
  type WatchChatSystemEntry,
  watchChatEntryFromPayload,
} from './watch-chat-entries'

type WithoutTime<Entry> = Entry extends unknown ? Omit<Entry, 'timestamp'> : never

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
  const [messages, setMessages] = useState<readonly WatchChatEntry[]>([])
  const [historyState, setHistoryState] = useState<WatchChatHistoryState>({ status: 'loading' })
  /** How often the history was loaded. Its messages aren't new, and don't fly over the film. */
  const [historyVersion, setHistoryVersion] = useState(0)
  const loading = useRef<AbortController>(null)
  useEffect(() => () => loading.current?.abort(), [])

  const merge = (incoming: readonly WatchChatEntry[]) =>
    setMessages((current) => mergeWatchChatMessages(current, incoming, historyLimit))
  /** What happens now stands last, also when the viewer's clock is behind the server's. */
  const append = (entry: WithoutTime<WatchChatEntry>) =>
    setMessages((current) => {
      const last = current.at(-1)
      const next = last ? Date.parse(last.timestamp) + 1 : 0
      // Who comes or goes has no time to show. By a clock that is fast, all that is said later would stand above.
      const time = last && entry.type === 'system' ? next : Math.max(Date.now(), next)
      const timed = { ...entry, timestamp: new Date(time).toISOString() }
      return mergeWatchChatMessages(current, [timed], historyLimit)
    })
  const deliver = (isMeant: (message: WatchChatMessage) => boolean, delivery: WatchChatDelivery) =>
    setMessages((current) =>
      current.map((entry) =>
        entry.type === 'message' && isMeant(entry) ? { ...entry, delivery } : entry,
      ),
    )

  async function loadHistory(): Promise<void> {
    loading.current?.abort()
    const own = new AbortController()
    loading.current = own
    // What is known stays on screen while it is read again after a lost line.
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
  function sendMessage(body: string): boolean {
    const text = trimText(body)
    const id = crypto.randomUUID()
    if (text === '' || !onSendRaw(text, id)) return false
    append({
      type: 'message',
      id,
      senderId: currentUser.id,
      sender: currentUser,
      text,
      own: true,
      delivery: { status: 'pending' },
    })
    return true
  }

  /** Sends a message again under its old name: the server may have it after all. */
  function retryMessage(id: string): boolean {
    const message = messages.find((entry) => entry.id === id)
    if (message?.type !== 'message' || !message.own) return false
    if (!['uncertain', 'rejected'].includes(message.delivery.status)) return false
    if (!onSendRaw(message.text, id)) return false
    merge([{ ...message, delivery: { status: 'pending' } }])
    return true
  }

  function addSystemMessage(
    action: WatchChatSystemEntry['action'],
    user: WatchParticipantPayload,
  ): void {
    if (user.id === currentUser.id) return
    append({ type: 'system', id: crypto.randomUUID(), user, action })
  }

  return {
    messages,
    historyVersion,
    historyState,
    loadHistory,
    sendMessage,
    retryMessage,
    addSystemMessage,
    addIncomingMessage: (message: WatchChatMessagePayload) =>
      merge([watchChatEntryFromPayload(message, currentUser.id)]),
    rejectMessage: (id: string, reason: string) =>
      deliver((message) => message.id === id, { status: 'rejected', reason }),
    /** The lost connection's messages will never be confirmed. */
    markUnconfirmed: () =>
      deliver(({ delivery }) => delivery.status === 'pending', { status: 'uncertain' }),
  }
}
