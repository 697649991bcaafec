/*
 * Draws a chat's log as an error, a loading sign, an empty notice or messages in day sections,
 * depending on the collection's status. The same items feed the scroll hook, the `aria-live` value
 * and the grouping by days. How a single message looks is left to the `children` function.
 */
import { LoaderCircle } from 'lucide-react'
import type { ReactNode, RefObject } from 'react'
import { useClockText } from '@/shared/ui/hooks/use-clock-text'
import type { Icon } from '@/shared/ui/icon'
import { Moment } from '@/shared/ui/moment'
import { ConversationListError } from '../conversations/conversation-list-error'
import type { ListCollection } from '../list-collection'
import { HoldMessagesContext } from './hold-messages'
import { formatMessageDayLabel, groupMessagesByDay, messageGroupFlags } from './message-days'
import { useChatScroll } from './use-chat-scroll'
import { useLogVoice } from './use-log-voice'
import './chat.css'

interface ListedMessage {
  id: string
  sender_id: string
  created_at: string
}

/**
 * Worked out from the neighbours within one day section, so the first message of a day has no
 * previous one and the last has no next.
 */
type GroupFlags = ReturnType<typeof messageGroupFlags>

interface MessageListProps<Message> {
  collection: ListCollection<Message>
  /** Tells whether the viewer is at the newest message. */
  isAtEnd?: RefObject<boolean>
  currentUserId: string
  /** Shown while there are no messages. */
  empty: { icon: Icon; text: string }
  /** Stands above the oldest message. */
  history?: ReactNode
  /**
   * Called inside a `map` that adds no key, so the returned element must carry its own.
   */
  children: (message: Message, flags: GroupFlags) => ReactNode
}

/** Messages by days, with the newest one in sight. */
export function MessageList<Message extends ListedMessage>(props: MessageListProps<Message>) {
  const { collection, currentUserId, children } = props
  // Null means no list yet, an empty array a chat without messages. The scroll hook relies on the
  // difference: the first filled list after null makes it jump to the end.
  const items = collection.status === 'ready' ? collection.items : null
  // After a flight the same messages fall into other days.
  useClockText(() => String(new Date().getTimezoneOffset()))
  // A new last message of the viewer's own scrolls to the end even if they were reading further
  // up.
  const { scrollRef, bottomRef, hold } = useChatScroll(
    items,
    ({ sender_id }) => sender_id === currentUserId,
    props.isAtEnd,
  )
  // The element with `bottomRef` stands outside all conditions because the scroll hook attaches
  // its observers on mount and gives up if either element is missing.
  return (
    <div
      ref={scrollRef}
      className="chat-list"
      role="log"
      aria-label="Сообщения"
      aria-live={useLogVoice(items)}
    >
      <div>
        {collection.status === 'error' && (
          <ConversationListError error={collection.error} onRetry={collection.retry} />
        )}
        {collection.status === 'loading' && (
          <div role="status" className="m-auto">
            <LoaderCircle className="icon spin" />
            <span className="sr-only">Загружаем сообщения…</span>
          </div>
        )}
        {items?.length === 0 && <Empty {...props.empty} />}
        {items && items.length > 0 && props.history}
        <HoldMessagesContext value={hold}>
          {items &&
            groupMessagesByDay(items).map(({ key, date, messages }) => (
              <section key={key}>
                <MessageDaySeparator date={date} />
                {messages.map((message, index) =>
                  children(
                    message,
                    messageGroupFlags(messages[index - 1], message, messages[index + 1]),
                  ),
                )}
              </section>
            ))}
        </HoldMessagesContext>
      </div>
      <div ref={bottomRef} />
    </div>
  )
}

/**
 * Renamed with a capital, since JSX takes a lower-case tag for an HTML element.
 */
function Empty({ icon: Icon, text }: { icon: Icon; text: string }) {
  return (
    <div className="status m-auto">
      <Icon className="icon" />
      <p>{text}</p>
    </div>
  )
}

/** Stays in sight while one leafs through its day. */
function MessageDaySeparator({ date }: { date: string }) {
  return (
    <div className="day">
      <Moment at={date} format={formatMessageDayLabel} />
    </div>
  )
}
