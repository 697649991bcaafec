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
import { formatMessageDayLabel, groupMessagesByDay, messageGroupFlags } from './message-days'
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
  /** Tells whether the viewer is at the newest message. */
  isAtEnd: RefObject<boolean>
  sending: MessageSending
  currentUser: AccountProfileResponse
  /** Shown while there are no messages. */
  empty: { icon: Icon; text: string }
  /** Stands above the oldest message. */
  history?: ReactNode
  children: (message: Message, flags: GroupFlags) => ReactNode
}

/** What hasn't arrived yet stands last, whatever others have written since. */
function withOutgoing<Message extends ListedMessage>(
  items: readonly Message[],
  outgoing: readonly OutgoingMessage[],
): readonly (Message | OutgoingMessage)[] {
  if (outgoing.length === 0) return items
  const end = items.at(-1)?.created_at ?? ''
  const isBeforeEnd = (date: string) => Date.parse(date) < Date.parse(end)
  const last = outgoing.map((message) =>
    isBeforeEnd(message.created_at) ? { ...message, created_at: end } : message,
  )
  return [...items, ...last]
}

/** Messages by days, with the newest one in sight. */
export function MessageList<Message extends ListedMessage>(props: MessageListProps<Message>) {
  const { collection, sending, currentUser, children } = props
  const items = collection.status === 'ready' ? collection.items : null
  const { messages: outgoing } = sending.outbox
  const messages = useMemo(() => items && withOutgoing(items, outgoing), [items, outgoing])
  const isOutgoing = (message: ListedMessage): message is OutgoingMessage =>
    outgoing.some(({ id }) => id === message.id)
  // After a flight the same messages fall into other days.
  useLiveText(() => String(new Date().getTimezoneOffset()))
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
            groupMessagesByDay(messages).map(({ key, date, messages: said }) => (
              <section key={key}>
                <MessageDaySeparator date={date} />
                {said.map((message, index) => {
                  const flags = messageGroupFlags(said[index - 1], message, said[index + 1])
                  if (!isOutgoing(message)) return children(message, flags)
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

/** Stays in sight while one leafs through its day. */
function MessageDaySeparator({ date }: { date: string }) {
  return (
    <div className="day">
      <LiveTime at={date} format={formatMessageDayLabel} />
    </div>
  )
}
