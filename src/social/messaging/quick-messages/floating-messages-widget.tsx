/*
 * Adds a floating button that opens a small message panel. QuickMessages holds the two states that
 * steer it: whether the panel is open and which chat it shows. List rows and the header's back
 * button change the chat, while the conversation collection supplies the rows, the unread badge
 * and the partner in the header.
 */
import { MessageCircle } from 'lucide-react'
import { useRef, useState } from 'react'
import { useLocation } from 'react-router'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useOpenUntilNavigation } from '@/shared/ui/hooks/use-open-until-navigation'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogTitle,
  DialogTrigger,
} from '@/shared/ui/overlays/dialog'
import { useDismissOnOutsidePress } from '@/shared/ui/overlays/use-dismiss-on-outside-press'
import { formatUnreadCount } from '../conversation-list/unread-count'
import { useConversationList } from '../conversation-list/use-conversation-list'
import { usePartnerUsername } from '../conversation-list/use-conversation-partners'
import { FloatingChatModule } from './floating-chat-module'
import { FloatingPanelHeader } from './floating-panel-header'
import type { QuickChatSelection } from './quick-chat'
import { QuickConversationList } from './quick-conversation-list'
import './quick-messages.css'

/** The floating button and panel with the latest conversations, on every page except the messages page. */
export function FloatingMessagesWidget() {
  const { user } = useAuthSession()
  const { pathname } = useLocation()
  // The prefix test also covers the chats below the list, e.g. /messages/channel/global.
  if (!user || pathname.startsWith('/messages')) return null
  // A different user id remounts the panel, so a chat chosen under one account isn't kept for the
  // next.
  return <QuickMessages key={user.id} user={user} />
}

function QuickMessages({ user }: { user: AccountProfileResponse }) {
  const [isOpen, setOpen] = useOpenUntilNavigation()
  /** Null while the list is open. */
  const [chat, setChat] = useState<QuickChatSelection | null>(null)
  // A state rather than a ref: setting it renders again, so DialogContent gets the real element as
  // its portal container. On the first render it is still null.
  const [container, setContainer] = useState<HTMLDivElement | null>(null)
  const trigger = useRef<HTMLButtonElement>(null)
  // Undefined while the panel is closed, even if a chat is still selected, so the list hook is
  // told of an open conversation only when the viewer can see it.
  const openUsername = isOpen && chat?.type === 'direct' ? chat.username : undefined
  const collection = useConversationList(openUsername)
  // The returned handler sits on the content's pointer-down capture, where it runs before the
  // handlers of the elements inside the panel.
  const keepOpen = useDismissOnOutsidePress(isOpen, () => setOpen(false), trigger)

  // Empty until the list is ready, so the sum below is 0 and the badge stays hidden while loading
  // or on an error. Unread counts of 2, 0 and 3 add up to 5.
  const conversations = collection.status === 'ready' ? collection.items : []
  const unreadCount = conversations.reduce((sum, { unread_count }) => sum + unread_count, 0)
  const active =
    chat?.type === 'direct'
      ? conversations.find(({ partner }) => partner.username === chat.username)
      : undefined
  const username = usePartnerUsername(chat?.type === 'direct' ? chat.username : undefined)
  // Sets state during render, which React permits for a component's own state: it renders again at
  // once, before the outdated chat is shown. 'ready' is required because until then the empty
  // array would make every chat look missing. If the chat 'old' is absent and the partner's
  // username is now 'new', the selection becomes 'new'; if the username is undefined or still
  // 'old', it becomes null and the list returns.
  if (chat?.type === 'direct' && collection.status === 'ready' && !active) {
    // The partner has changed their username, or the conversation no longer exists, e.g. after a block.
    const isRenamed = username !== undefined && username !== chat.username
    setChat(isRenamed ? { type: 'direct', username } : null)
  }

  return (
    <div ref={setContainer} className="messages-corner" data-floating-messages="">
      <Dialog
        modal={false}
        open={isOpen}
        onOpenChange={(nextOpen) => {
          // The selection is cleared on opening, not on closing, so the button leads to the list
          // each time.
          if (nextOpen) setChat(null)
          setOpen(nextOpen)
        }}
      >
        <DialogTrigger
          ref={trigger}
          className="messages-trigger"
          data-keep-clear=""
          aria-label={isOpen ? 'Закрыть сообщения' : 'Открыть сообщения'}
          title="Сообщения"
        >
          <MessageCircle className="icon" />
          {unreadCount > 0 && <span className="count">{formatUnreadCount(unreadCount)}</span>}
        </DialogTrigger>
        <DialogContent
          portalContainer={container}
          className="quick"
          onPointerDownCapture={keepOpen}
          onInteractOutside={(event) => {
            // The trigger button toggles the panel by its own click.
            if (trigger.current?.contains(event.target as Node)) event.preventDefault()
          }}
        >
          <DialogTitle className="sr-only">Быстрый доступ к сообщениям</DialogTitle>
          <DialogDescription className="sr-only">Личные диалоги и общий чат</DialogDescription>
          <FloatingPanelHeader
            activeChat={chat}
            activeConversation={active ?? null}
            unreadCount={unreadCount}
            onBack={() => setChat(null)}
            onClose={() => setOpen(false)}
          />
          {chat ? (
            <FloatingChatModule key={JSON.stringify(chat)} chat={chat} currentUser={user} />
          ) : (
            <QuickConversationList
              collection={collection}
              currentUserId={user.id}
              onSelectDirect={(username) => setChat({ type: 'direct', username })}
              onSelectGlobal={() => setChat({ type: 'global' })}
            />
          )}
        </DialogContent>
      </Dialog>
    </div>
  )
}
