/*
 * Shows the panel's short list: the global chat entry, present in every state, and under it an
 * error with retry, a spinner or the first conversations, according to the collection's status. It
 * fetches nothing itself: the parent passes the collection in and learns of a choice through the
 * two select callbacks.
 */
import { LoaderCircle } from 'lucide-react'
import type { ConversationSummaryResponse } from '@/shared/contracts/messaging.contract'
import { ConversationListError } from '../conversation-list/conversation-list-error'
import { ConversationRow } from '../conversation-list/conversation-row'
import { formatConversationTime } from '../conversation-list/last-message-time'
import { GlobalChatEntry } from '../global-chat/global-chat-entry'
import type { ListCollection } from '../list-collection'

/**
 * Rows are taken from the front in the collection's own order: of 8 conversations the last 3 are
 * left out.
 */
const quickConversationLimit = 5

interface QuickConversationListProps {
  collection: ListCollection<ConversationSummaryResponse>
  currentUserId: string
  onSelectDirect: (username: string) => void
  onSelectGlobal: () => void
}

export function QuickConversationList(props: QuickConversationListProps) {
  const { collection, currentUserId, onSelectDirect, onSelectGlobal } = props
  return (
    <div className="quick-list">
      <GlobalChatEntry variant="compact" ariaLabel="Открыть общий чат" onClick={onSelectGlobal} />
      {collection.status === 'error' && (
        <ConversationListError error={collection.error} onRetry={collection.retry} />
      )}
      {collection.status === 'loading' && (
        <div role="status" className="m-auto p-8">
          <LoaderCircle className="icon spin" />
          <span className="sr-only">Загружаем сообщения…</span>
        </div>
      )}
      {collection.status === 'ready' &&
        collection.items.slice(0, quickConversationLimit).map((conversation) => {
          // A null username gives the row no click handler, because onSelectDirect identifies the
          // chat by name. The key uses the id instead, which doesn't depend on the username.
          const { id, username } = conversation.partner
          return (
            <ConversationRow
              key={id}
              variant="compact"
              conversation={conversation}
              currentUserId={currentUserId}
              formatTime={formatConversationTime}
              onClick={username === null ? undefined : () => onSelectDirect(username)}
            />
          )
        })}
    </div>
  )
}
