/*
 * Draws a direct conversation by giving the shared message list its collection, empty state, row
 * renderer and control for older messages. Each row combines its message with the flags from the
 * list and the partner's details. The button for older messages works from the history state
 * alone, and the same handler serves a first load and a retry.
 */
import { MessageCircle } from 'lucide-react'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { Button } from '@/shared/ui/controls/button'
import { MessageList } from '../chat/list/message-list'
import { DirectMessageRow } from './direct-message-row'
import type { DirectConversation } from './use-direct-conversation'

/**
 * Picked from the hook's return type, so removing or renaming one of these members there becomes a
 * type error here.
 */
interface DirectMessageListProps
  extends Pick<
    DirectConversation,
    'deleteMessage' | 'isDeleting' | 'history' | 'collection' | 'isAtEnd' | 'sending' | 'partner'
  > {
  currentUser: AccountProfileResponse
  /** The partner's name. */
  displayName: string
  emptyDescription: string
}

export function DirectMessageList(props: DirectMessageListProps) {
  const { currentUser, collection, partner, deleteMessage, isDeleting } = props
  return (
    <MessageList
      collection={collection}
      isAtEnd={props.isAtEnd}
      sending={props.sending}
      currentUser={currentUser}
      empty={{ icon: MessageCircle, text: props.emptyDescription }}
      history={<OlderMessages {...props.history} />}
    >
      {(message, flags) => (
        <DirectMessageRow
          key={message.id}
          currentUser={currentUser}
          partner={partner}
          displayName={props.displayName}
          message={message}
          {...flags}
          onDelete={deleteMessage}
          isDeleting={isDeleting}
        />
      )}
    </MessageList>
  )
}

function OlderMessages(props: DirectConversation['history']) {
  const { hasMore, isLoading, hasFailed, loadMore } = props
  if (!hasMore) return null
  // While a load runs, its own text replaces this label, even after an earlier failure.
  const label = hasFailed ? 'История не загрузилась. Повторить' : 'Предыдущие сообщения'
  return (
    <Button variant="ghost" className="mx-auto" disabled={isLoading} onClick={loadMore}>
      {isLoading ? 'Загружаем историю…' : label}
    </Button>
  )
}
