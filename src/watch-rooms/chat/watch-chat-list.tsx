/*
 * Shows the chat log with a status for a history that is loading, failed or empty, and below it
 * the entries. Entries already held are drawn whatever the history's state, so a reload doesn't
 * blank the log. Messages are compared with their neighbours to form groups by sender, and each is
 * followed by its delivery status, through which a retry reaches the parent.
 */
import { LoaderCircle } from 'lucide-react'
import { Fragment } from 'react'
import { describeError } from '@/shared/api/errors/error-messages'
import { RetryAlert } from '@/shared/ui/feedback/retry-alert'
import { useChatScroll } from '@/social/messaging/chat/list/use-chat-scroll'
import { useLiveRegion } from '@/social/messaging/chat/list/use-live-region'
import { DeliveryStatus } from '@/social/messaging/chat/outbox/delivery-status'
import type { WatchChatEntry } from './watch-chat-entries'
import { WatchChatMessageRow } from './watch-chat-message-row'
import type { WatchChatProps } from './watch-chat-panel'
import { WatchChatSystemLine } from './watch-chat-system-line'

interface WatchChatListProps extends Pick<WatchChatProps, 'chat' | 'currentUsername'> {
  onRetryMessage: (messageId: string) => void
}

/**
 * System lines about the viewer don't count as own, just messages do.
 */
const isOwn = (entry: WatchChatEntry) => entry.type === 'message' && entry.own

export function WatchChatList({ chat, currentUsername, onRetryMessage }: WatchChatListProps) {
  const { messages, historyState, loadHistory } = chat
  // The empty-chat text also depends on this: without it, a chat that is still loading would be
  // announced as having no messages.
  const isReady = historyState.status === 'ready'
  // The hook gets null until the history is ready, so it can tell "not loaded" from "loaded and
  // empty". The live region below is given the same value.
  const { scrollRef, bottomRef } = useChatScroll(isReady ? messages : null, isOwn)
  return (
    <div
      ref={scrollRef}
      className="chat-list"
      role="log"
      aria-label="Сообщения"
      aria-live={useLiveRegion(isReady ? messages : null)}
    >
      <div>
        {historyState.status === 'loading' && (
          <div role="status" className="m-auto">
            <LoaderCircle className="icon spin" />
            <span className="sr-only">Загружаем историю чата</span>
          </div>
        )}
        {historyState.status === 'error' && (
          <RetryAlert
            message={`Не удалось загрузить историю чата: ${describeError(historyState.error)}`}
            onRetry={loadHistory}
          />
        )}
        {isReady && messages.length === 0 && (
          <div className="status m-auto p-0">
            <h3 className="type-title">Начало общения</h3>
            <p>Напишите первое сообщение в комнате просмотра.</p>
          </div>
        )}
        {messages.map((entry, index) =>
          entry.type === 'system' ? (
            <WatchChatSystemLine key={entry.id} message={entry} />
          ) : (
            <Fragment key={entry.id}>
              <WatchChatMessageRow
                message={entry}
                isFirstInGroup={!isSameSender(messages[index - 1], entry)}
                isLastInGroup={!isSameSender(messages[index + 1], entry)}
                currentUsername={currentUsername}
              />
              <DeliveryStatus
                delivery={entry.delivery}
                isLast={index === messages.length - 1}
                onRetry={() => onRetryMessage(entry.id)}
              />
            </Fragment>
          ),
        )}
      </div>
      <div ref={bottomRef} />
    </div>
  )
}

/**
 * Before the first entry and after the last one the neighbour is undefined, which ends a group, as
 * a system line does. With messages A, A, a "joined" line and A again, the first A opens a group,
 * the second closes it, and the last is a group of its own.
 */
function isSameSender(one: WatchChatEntry | undefined, other: WatchChatEntry): boolean {
  return one?.type === 'message' && other.type === 'message' && one.senderId === other.senderId
}
