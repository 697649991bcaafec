/*
 * Lays out the messages page behind an auth guard. Messages derives the open chat from the URL:
 * the global route, a username parameter or neither, and shows a pane, a spinner while the user is
 * missing, or a prompt to choose a chat. The sidebar writes the router's history state and this
 * page reads it, which tells the back button whether the previous entry is the list.
 */
import { MessageCircle } from 'lucide-react'
import { useEffect } from 'react'
import { useLocation, useMatch, useNavigate, useParams } from 'react-router'
import { AuthGuard } from '@/shared/session/auth-guard'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { Spinner } from '@/shared/ui/feedback/spinner'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'
import { conversationRouteOf } from '@/shared/urls/user-paths'
import { usePartnerUsername } from '../conversation-list/use-conversation-partners'
import { ConversationSidebar, openedFromList } from './conversation-sidebar'
import { DirectChatPane } from './direct-chat-pane'
import { GlobalChatPane } from './global-chat-pane'
import './messages.css'

/** The list of conversations, and beside it the chat from the URL. */
export function MessagesPage() {
  // Serves as both the guard's children and its fallback, so the layout is the same in either
  // case. Messages therefore has to cope with a missing user.
  const messages = <Messages />
  return (
    <AuthGuard
      title="Сообщения"
      description="Войдите, чтобы открыть переписки и общий чат"
      fallback={messages}
    >
      {messages}
    </AuthGuard>
  )
}

function Messages() {
  const { user } = useAuthSession()
  const { username } = useParams()
  const isGlobal = useMatch('/messages/channel/global') !== null
  const { state } = useLocation()
  const navigate = useNavigate()
  // The back button must not lead into the closed chat again.
  const close = () =>
    void (state === openedFromList ? navigate(-1) : navigate('/messages', { replace: true }))
  const isChat = isGlobal || username !== undefined
  const current = usePartnerUsername(username)
  // When the partner's current username differs from the one in the URL, the address is swapped
  // for the new one. replace keeps the outdated address out of the history, and passing state on
  // preserves openedFromList, so the back button still returns to the list. A falsy path leaves
  // the URL alone.
  useEffect(() => {
    const path = current !== username && conversationRouteOf(current ?? null)
    if (path) void navigate(path, { replace: true, state })
  }, [current, username, navigate, state])
  // Both panes are keyed by user id, the direct one also by username. Switching either remounts
  // the pane, so no component state carries over from one chat or account to the next.
  return (
    <main className="messages" data-open={isChat ? '' : undefined}>
      <ConversationSidebar
        currentUserId={user?.id}
        selectedUsername={username}
        globalSelected={isGlobal}
      />
      {isChat && !user && (
        <div className="m-auto">
          <Spinner />
        </div>
      )}
      {isGlobal && user && <GlobalChatPane key={user.id} currentUser={user} onBack={close} />}
      {!isGlobal && username && user && (
        <DirectChatPane
          key={`${user.id} ${username}`}
          username={username}
          currentUser={user}
          onBack={close}
        />
      )}
      {!isChat && (
        <StatusPanel
          icon={MessageCircle}
          headingLevel="h2"
          className="m-auto"
          title="Ваши сообщения"
          description="Выберите переписку из списка слева, чтобы продолжить общение, или найдите новых друзей для обсуждения аниме."
        />
      )}
    </main>
  )
}
