/*
 * Shows chat messages from other people briefly while the chat is closed. An effect compares the
 * current messages with the ids seen on its previous run and adds the new ones to a short list.
 * Each popup then removes itself when its own timer ends.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { WatchChatProps } from './watch-chat-panel'

const lifetimeMs = 4000
const maxPopups = 3

interface MessagePopup {
  id: string
  text: string
}

interface MessagePopupsProps {
  chat: Pick<WatchChatProps['chat'], 'messages' | 'historyVersion'>
  isChatOpen: boolean
}

/** New messages of others pop up over the video for a few seconds. */
export function MessagePopups({ chat, isChatOpen }: MessagePopupsProps) {
  const { messages, historyVersion } = chat
  const [popups, setPopups] = useState<MessagePopup[]>([])
  // Messages that are already there on mount count as seen.
  const seen = useRef({ historyVersion, ids: new Set(messages.map(({ id }) => id)) })

  useEffect(() => {
    const last = seen.current
    // Updated before the early return below, so messages that arrive while the chat is open don't
    // pop up once it closes.
    seen.current = { historyVersion, ids: new Set(messages.map(({ id }) => id)) }
    if (isChatOpen) setPopups([])
    // Messages of the loaded history aren't new.
    if (isChatOpen || historyVersion !== last.historyVersion) return
    const added = messages.flatMap((entry) =>
      entry.type === 'message' && !entry.own && !last.ids.has(entry.id) ? [entry] : [],
    )
    // Keeps the newest three: with two showing and two added, the oldest is dropped.
    if (added.length > 0) setPopups((current) => [...current, ...added].slice(-maxPopups))
  }, [messages, historyVersion, isChatOpen])

  return popups.map(({ id, text }) => (
    <MessagePopup
      key={id}
      text={text}
      onExpire={() => setPopups((current) => current.filter((other) => other.id !== id))}
    />
  ))
}

function MessagePopup({ text, onExpire }: { text: string; onExpire: () => void }) {
  // `onExpire` is a new function on each render of the parent. As an effect event it isn't a
  // dependency, so a new message doesn't restart the timers of older popups.
  const expire = useEffectEvent(onExpire)
  useEffect(() => {
    const timer = setTimeout(expire, lifetimeMs)
    return () => clearTimeout(timer)
  }, [])
  return (
    <p dir="auto">
      <span className="clamp-2">{text}</span>
    </p>
  )
}
