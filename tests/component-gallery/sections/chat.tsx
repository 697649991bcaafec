/*
 * Runs a small conversation entirely in local state. Three sample messages from the partner are
 * created after mounting, and sending from the input appends one of the user's own and clears the
 * field. The message list also goes to the scroll hook, which gets an ownership test and returns
 * the refs for the scroll box and the marker at its end.
 */
import { Flag, Trash2 } from 'lucide-react'
import { useEffect, useState } from 'react'
import { SectionHeader } from '@/shared/ui/layout/section-header'
import { ChatBubble } from '@/social/messaging/chat/bubble/chat-bubble'
import { MessageActionItem } from '@/social/messaging/chat/bubble/message-menu-items'
import { ChatInput } from '@/social/messaging/chat/composer/chat-input'
import { useChatScroll } from '@/social/messaging/chat/list/use-chat-scroll'
import { MentionText } from '@/social/messaging/chat/mentions/mention-text'

export const order = 75

const people = [
  { id: '1', username: 'bobr_dobr', name: 'Добрый бобр' },
  { id: '2', username: 'BoNya', name: null },
  { id: '3', username: 'nika', name: 'Ника' },
]
const texts = [
  'Ты досмотрела шестую?',
  'Там в конце маяк гаснет, и я до сих пор не понимаю, кто его выключил',
  '@Mika, признавайся! @nika свидетель',
]

interface Message {
  id: string
  sender_id: string
  body: string
  created_at: string
}

/**
 * The random id and the current time differ between calls, so this must not run during a render
 * that is hydrated.
 */
const message = (sender_id: string, body: string): Message => ({
  id: crypto.randomUUID(),
  sender_id,
  body,
  created_at: new Date().toISOString(),
})
const isMine = ({ sender_id }: Message) => sender_id === 'me'

/** Times are in the user's time zone, so the chat renders after hydration. */
export default function Chat() {
  // Null means that the messages have not been created yet, so the server and the first client
  // render agree on an empty box.
  const [messages, setMessages] = useState<Message[] | null>(null)
  const [text, setText] = useState('')
  // Sender "3" is the id of nika in the people list, matching the partner shown in the bubbles.
  useEffect(() => setMessages(texts.map((body) => message('3', body))), [])
  const { scrollRef, bottomRef } = useChatScroll(messages, isMine)
  // The updater form builds on the latest list even when calls are queued, and treats null as
  // empty.
  const add = (sender: string, body: string) =>
    setMessages((known) => [...(known ?? []), message(sender, body)])
  return (
    <section>
      <SectionHeader title="Разговор" />
      <div ref={scrollRef} className="h-72 overflow-y-auto scroll-smooth">
        {messages?.map((one, index) => (
          <ChatBubble
            key={one.id}
            message={one}
            isMine={isMine(one)}
            isFirstInGroup={messages[index - 1]?.sender_id !== one.sender_id}
            isLastInGroup={messages[index + 1]?.sender_id !== one.sender_id}
            partnerName="Ника"
            partnerNameColor="secret_04"
            partnerBadges={['admin']}
            partnerProfilePath="/user/nika"
            showSenderName
            showOwnAvatar
            isHighlighted={one.body.includes('@Mika')}
            bodyContent={
              <MentionText body={one.body} isMine={isMine(one)} currentUsername="mika" />
            }
            actions={
              <>
                <MessageActionItem icon={Flag} variant="warning">
                  Пожаловаться
                </MessageActionItem>
                <MessageActionItem icon={Trash2} variant="destructive">
                  Удалить
                </MessageActionItem>
              </>
            }
          />
        ))}
        <div ref={bottomRef} />
      </div>
      <ChatInput
        value={text}
        onValueChange={setText}
        maxLength={200}
        isSending={false}
        mentionUsers={people}
        onSend={(body) => {
          // The sender "me" is what isMine checks for, so the new bubble counts as the user's own.
          add('me', body)
          setText('')
        }}
      />
    </section>
  )
}
