import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { WatchChatProps } from './watch-chat-panel'

const lifetimeMs = 4000
const mostAtOnce = 3

interface FlyingMessage {
  id: string
  text: string
}

interface FlyingMessagesProps {
  chat: Pick<WatchChatProps['chat'], 'messages' | 'historyVersion'>
  /** The chat itself is in sight, so that nothing has to fly over the film. */
  isReading: boolean
}

/** What others write while the viewer watches: each message for a moment, the newest last. */
export function MessagePopups({ chat, isReading }: FlyingMessagesProps) {
  const { messages, historyVersion } = chat
  const [flying, setFlying] = useState<FlyingMessage[]>([])
  const known = useRef({ historyVersion, ids: new Set(messages.map(({ id }) => id)) })

  useEffect(() => {
    const last = known.current
    known.current = { historyVersion, ids: new Set(messages.map(({ id }) => id)) }
    if (isReading) setFlying([])
    // Messages of the history aren't new.
    if (isReading || historyVersion !== last.historyVersion) return
    const news = messages.flatMap((entry) =>
      entry.type === 'message' && !entry.own && !last.ids.has(entry.id) ? [entry] : [],
    )
    if (news.length > 0) setFlying((current) => [...current, ...news].slice(-mostAtOnce))
  }, [messages, historyVersion, isReading])

  return flying.map(({ id, text }) => (
    <FlyingMessage
      key={id}
      text={text}
      onGone={() => setFlying((current) => current.filter((other) => other.id !== id))}
    />
  ))
}

function FlyingMessage({ text, onGone }: { text: string; onGone: () => void }) {
  const disappear = useEffectEvent(onGone)
  useEffect(() => {
    const timer = setTimeout(disappear, lifetimeMs)
    return () => clearTimeout(timer)
  }, [])
  return (
    <p dir="auto">
      <span className="clamp-2">{text}</span>
    </p>
  )
}
