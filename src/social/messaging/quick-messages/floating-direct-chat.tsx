import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { displayNameOf } from '@/shared/identity/person'
import { MessageComposer } from '../chat/message-composer'
import { DirectMessageList } from '../conversations/direct-message-list'
import { useDirectConversation } from '../conversations/use-direct-conversation'
import { composerDisabledReason } from '../list-collection'

interface FloatingDirectChatProps {
  username: string
  currentUser: AccountProfileResponse
}

export function FloatingDirectChat({ username, currentUser }: FloatingDirectChatProps) {
  const conversation = useDirectConversation(username)
  const { partner, collection } = conversation
  return (
    <>
      <DirectMessageList
        {...conversation}
        currentUser={currentUser}
        displayName={partner ? displayNameOf(partner, username) : username}
        emptyDescription="Напишите первое сообщение, чтобы начать переписку."
      />
      <MessageComposer
        sending={conversation.sending}
        disabledReason={composerDisabledReason(collection)}
      />
    </>
  )
}
