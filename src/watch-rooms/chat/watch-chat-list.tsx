import { LoaderCircle } from 'lucide-react'
import { Fragment } from 'react'
import { describeError } from '@/shared/api/error-texts'
import { RetryAlert } from '@/shared/ui/retry-alert'
import { useChatScroll } from '@/social/messaging/chat/use-chat-scroll'
import { useLogVoice } from '@/social/messaging/chat/use-log-voice'
import type { WatchChatEntry, WatchChatMessage } from './watch-chat-entries'
import { WatchChatMessageRow } from './watch-chat-message-row'
import type { WatchChatProps } from './watch-chat-panel'
import { WatchChatSystemLine } from './watch-chat-system-line'

interface WatchChatListProps extends Pick<WatchChatProps, 'chat' | 'currentUsername'> {
  onRetryMessage: (messageId: string) => void
}

const isOwn = (entry: WatchChatEntry) => entry.type === 'message' && entry.own

export function WatchChatList({ chat, currentUsername, onRetryMessage }: WatchChatListProps) {
  const { messages, historyState, loadHistory } = chat
  const isReady = historyState.status === 'ready'
  const { scrollRef, bottomRef } = useChatScroll(isReady ? messages : null, isOwn)
  return (
    <div
      ref={scrollRef}
      className="chat-list"
      role="log"
      aria-label="Сообщения"
      aria-live={useLogVoice(isReady ? messages : null)}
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
              <DeliveryLine message={entry} onRetry={onRetryMessage} />
            </Fragment>
          ),
        )}
      </div>
      <div ref={bottomRef} />
    </div>
  )
}

function isSameSender(one: WatchChatEntry | undefined, other: WatchChatEntry): boolean {
  return one?.type === 'message' && other.type === 'message' && one.senderId === other.senderId
}

interface DeliveryLineProps {
  message: WatchChatMessage
  onRetry: (messageId: string) => void
}

/** Says of an own message how far it has come, until it has arrived. */
function DeliveryLine({ message: { id, delivery }, onRetry }: DeliveryLineProps) {
  if (delivery.status === 'confirmed') return null
  if (delivery.status === 'pending') return <p className="type-meta unsent">Отправляется…</p>
  return (
    <p className="type-meta unsent">
      {delivery.status === 'rejected' ? delivery.reason : 'Отправка не подтверждена.'}{' '}
      <button type="button" className="link" onClick={() => onRetry(id)}>
        Повторить
      </button>
    </p>
  )
}
