/*
 * Shows a direct conversation inside the floating panel as just a message list and a composer,
 * because the panel draws its own header. useDirectConversation feeds both: its whole result goes
 * to the list, while sending and the state of the collection drive the composer.
 */
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { displayNameOf } from '@/shared/identity/display-name'
import { MessageComposer } from '../chat/composer/message-composer'
import { DirectMessageList } from '../direct-chat/direct-message-list'
import { useDirectConversation } from '../direct-chat/use-direct-conversation'
import { composerDisabledReason } from '../list-collection'

interface FloatingDirectChatProps {
  username: string
  currentUser: AccountProfileResponse
}

export function FloatingDirectChat({ username, currentUser }: FloatingDirectChatProps) {
  const conversation = useDirectConversation(username)
  // Without a partner, the username from the props stands in as the display name.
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
