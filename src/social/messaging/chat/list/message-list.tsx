/*
 * Shows the messages of a chat in a scrolling log, together with its loading, error and empty
 * states. Loaded messages and those still in the outbox are joined into one sequence, which feeds
 * both the scrolling hook and the grouping by day. Within a day each message is compared with its
 * neighbours to find the sender groups. Loaded messages are then rendered by the caller's function
 * and outgoing ones by their own row, all of them able to pause automatic scrolling through the
 * context.
 */
import { LoaderCircle } from 'lucide-react'
import { type ReactNode, type RefObject, useMemo } from 'react'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import type { Icon } from '@/shared/ui/icons/icon'
import { LiveTime } from '@/shared/ui/text/live-time'
import { useLiveText } from '@/shared/ui/text/use-live-text'
import { ConversationListError } from '@/social/messaging/conversation-list/conversation-list-error'
import type { ListCollection } from '@/social/messaging/list-collection'
import { OutgoingMessageRow } from '../outbox/outgoing-message-row'
import type { OutgoingMessage } from '../outbox/use-outbox'
import type { MessageSending } from '../outbox/use-send-message'
import { formatMessageDayLabel, groupMessagesByDay } from './message-days'
import { messageGroupFlags } from './message-groups'
import { PauseAutoScrollContext, useChatScroll } from './use-chat-scroll'
import { useLiveRegion } from './use-live-region'
import '../chat.css'

interface ListedMessage {
  id: string
  sender_id: string
  created_at: string
}

type GroupFlags = ReturnType<typeof messageGroupFlags>

interface MessageListProps<Message> {
  collection: ListCollection<Message>
  /** Set by the list: whether the viewer is at the newest message. */
  isAtEnd: RefObject<boolean>
  sending: MessageSending
  currentUser: AccountProfileResponse
  /** Shown when there are no messages. */
  empty: { icon: Icon; text: string }
  /** Shown above the oldest message, e.g. a button that loads older ones. */
  history?: ReactNode
  /**
   * Called for loaded messages only. The result lands in an array, so the returned element needs a
   * key of its own.
   */
  children: (message: Message, flags: GroupFlags) => ReactNode
}

/** Outgoing messages are always last, whatever their timestamps. */
function withOutgoing<Message extends ListedMessage>(
  items: readonly Message[],
  outgoing: readonly OutgoingMessage[],
): readonly (Message | OutgoingMessage)[] {
  // Returns the same array, so nothing that depends on its identity changes while the outbox is
  // empty.
  if (outgoing.length === 0) return items
  const lastTime = items.at(-1)?.created_at ?? ''
  // Times are compared as parsed numbers, since equal moments can be written differently as
  // strings.
  const isBeforeLast = (date: string) => Date.parse(date) < Date.parse(lastTime)
  // A device clock that runs behind could put an outgoing message on an earlier day than the one
  // above it, and so open a day section out of order. Its time is therefore raised to that of the
  // last loaded message: after one from 10:05, 10:03 becomes 10:05 and 10:07 stays. The change is
  // made on a copy, so the outbox keeps the real time.
  const last = outgoing.map((message) =>
    isBeforeLast(message.created_at) ? { ...message, created_at: lastTime } : message,
  )
  return [...items, ...last]
}

/** The messages of a chat, grouped by day. */
export function MessageList<Message extends ListedMessage>(props: MessageListProps<Message>) {
  const { collection, sending, currentUser, children } = props
  // Null means that the messages aren't known yet or failed to load. An empty array means a chat
  // without messages, and only that shows the empty state.
  const items = collection.status === 'ready' ? collection.items : null
  const { messages: outgoing } = sending.outbox
  // The memo keeps the array's identity across renders until the loaded or outgoing messages
  // change.
  const messages = useMemo(() => items && withOutgoing(items, outgoing), [items, outgoing])
  // Compares ids rather than objects, because an outgoing message may have been replaced by a copy
  // with a later time.
  const isOutgoing = (message: ListedMessage): message is OutgoingMessage =>
    outgoing.some(({ id }) => id === message.id)
  // In another time zone messages belong to other days.
  useLiveText(() => String(new Date().getTimezoneOffset()))
  // The hook gets the joined sequence, so a message counts for scrolling as soon as it is in the
  // outbox. The second argument tells the viewer's own messages from others.
  const { scrollRef, bottomRef, pauseAutoScroll } = useChatScroll(
    messages,
    ({ sender_id }) => sender_id === currentUser.id,
    props.isAtEnd,
  )
  return (
    <div
      ref={scrollRef}
      className="chat-list"
      role="log"
      aria-label="Сообщения"
      aria-live={useLiveRegion(items)}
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
        {messages?.length === 0 && <Empty {...props.empty} />}
        {items && items.length > 0 && props.history}
        <PauseAutoScrollContext value={pauseAutoScroll}>
          {messages &&
            groupMessagesByDay(messages).map(({ key, date, messages: day }) => (
              <section key={key}>
                <MessageDaySeparator date={date} />
                {day.map((message, index) => {
                  // Neighbours are looked up within the day only. At its edges the index finds
                  // undefined, so a group ends with the day even when the same sender goes on
                  // after midnight.
                  const flags = messageGroupFlags(day[index - 1], message, day[index + 1])
                  if (!isOutgoing(message)) return children(message, flags)
                  // The key stays outside the spread object, because React wants it passed
                  // directly.
                  const row = { message, sending, currentUser, ...flags }
                  return <OutgoingMessageRow key={message.id} {...row} />
                })}
              </section>
            ))}
        </PauseAutoScrollContext>
      </div>
      <div ref={bottomRef} />
    </div>
  )
}

function Empty({ icon: Icon, text }: { icon: Icon; text: string }) {
  return (
    <div className="status m-auto">
      <Icon className="icon" />
      <p>{text}</p>
    </div>
  )
}

/** Sticky while its day is scrolled. */
function MessageDaySeparator({ date }: { date: string }) {
  // The label depends on the current date as well as on `date`: today's messages become
  // yesterday's at midnight, so the formatter is handed over instead of a finished text.
  return (
    <div className="day">
      <LiveTime at={date} format={formatMessageDayLabel} />
    </div>
  )
}
