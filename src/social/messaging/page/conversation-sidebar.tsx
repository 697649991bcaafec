/*
 * Renders the list side of the messages page: a global chat entry, then loading rows, an error
 * with retry, the conversations or an empty note, depending on the status from
 * useConversationList. A click goes through one open function, which navigates to the chat's route
 * and records in the history state whether the list was on its own at that moment. The messages
 * page reads that state back to choose how its back button leaves the chat.
 */
import { MessageCircle } from 'lucide-react'
import { useNavigate } from 'react-router'
import { conversationRouteOf } from '@/shared/urls/user-paths'
import { ConversationListError } from '../conversation-list/conversation-list-error'
import { ConversationRow } from '../conversation-list/conversation-row'
import { formatPreviewTime } from '../conversation-list/last-message-time'
import { useConversationList } from '../conversation-list/use-conversation-list'
import { GlobalChatEntry } from '../global-chat/global-chat-entry'

/** History state of a chat that was opened from the list: the previous history entry is the list. */
export const openedFromList = 'opened-from-list'

interface ConversationSidebarProps {
  /**
   * Compared with each partner's username to mark the open row; undefined when no direct chat is
   * open.
   */
  selectedUsername?: string | undefined
  /** Undefined until the session is known. */
  currentUserId: string | undefined
  globalSelected?: boolean
}

export function ConversationSidebar(props: ConversationSidebarProps) {
  const { selectedUsername, currentUserId, globalSelected = false } = props
  const conversations = useConversationList(selectedUsername)
  const navigate = useNavigate()
  // True only when neither the global nor a direct chat is open, e.g. at /messages. With the
  // global chat open it is false, so the next chat gets a null state: the history entry before it
  // is a chat, and going back one step would land there instead of on the list.
  const isListAlone = !globalSelected && selectedUsername === undefined
  const open = (path: string) => void navigate(path, { state: isListAlone ? openedFromList : null })
  return (
    <aside aria-label="Переписки">
      <h1 className="type-section">
        <MessageCircle className="icon" />
        Сообщения
      </h1>
      <div>
        <GlobalChatEntry
          isSelected={globalSelected}
          onClick={() => open('/messages/channel/global')}
        />
        {conversations.status === 'loading' && <LoadingRows />}
        {conversations.status === 'error' && (
          <ConversationListError error={conversations.error} onRetry={conversations.retry} />
        )}
        {conversations.status === 'ready' &&
          conversations.items.map((conversation) => {
            const { id, username } = conversation.partner
            // A null path leaves the row without a click handler, since there is no route to open.
            const path = conversationRouteOf(username)
            return (
              <ConversationRow
                key={id}
                conversation={conversation}
                currentUserId={currentUserId}
                formatTime={formatPreviewTime}
                isSelected={username !== null && username === selectedUsername}
                onClick={path === null ? undefined : () => open(path)}
              />
            )
          })}
        {conversations.status === 'ready' && conversations.items.length === 0 && (
          <div className="status">
            <MessageCircle className="icon" />
            <p>Здесь пока пусто</p>
          </div>
        )}
      </div>
    </aside>
  )
}

/**
 * Five placeholder rows, hidden from screen readers, which get the single status text instead.
 */
function LoadingRows() {
  return (
    <div role="status">
      <span className="sr-only">Загружаем переписки…</span>
      {[1, 2, 3, 4, 5].map((row) => (
        <div key={row} className="dialogue" aria-hidden="true">
          <span className="avatar bone rounded-full" />
          <span className="bone my-1 h-4 w-32" />
          <span />
          <span className="bone my-1 h-3.5 w-48 max-w-full" />
        </div>
      ))}
    </div>
  )
}
