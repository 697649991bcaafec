/*
 * Renders one direct conversation in full: a header with the partner's identity and actions, the
 * message list and the composer. useDirectConversation supplies the data; its whole result is
 * spread into the list, while the pane picks out profile, partner, collection and sending for
 * itself. The profile also decides whether a privacy hint replaces the empty text, adds a notice
 * above the composer and disables it.
 */
import { Lock } from 'lucide-react'
import type {
  AccountProfileResponse,
  PublicProfileResponse,
} from '@/shared/contracts/profiles.contract'
import { displayNameOf } from '@/shared/identity/display-name'
import { profilePath } from '@/shared/urls/user-paths'
import { MessageComposer } from '../chat/composer/message-composer'
import { DirectMessageList } from '../direct-chat/direct-message-list'
import { useDirectConversation } from '../direct-chat/use-direct-conversation'
import { composerDisabledReason } from '../list-collection'
import { ChatActions } from './chat-actions'
import { ChatPaneHeader } from './chat-pane-header'

interface DirectChatPaneProps {
  username: string
  currentUser: AccountProfileResponse
  onBack: () => void
}

export function DirectChatPane({ username, currentUser, onBack }: DirectChatPaneProps) {
  const conversation = useDirectConversation(username)
  const { profile, collection } = conversation
  // The server refuses the conversation with a blocked user; their profile still has the name.
  const partner = conversation.partner ?? profile
  // Until a partner or a profile is known, the username from the props stands in, so the header
  // and the section label already have a name.
  const displayName = partner ? displayNameOf(partner, username) : username
  // Depends on the profile alone. While that is null there is no hint, and
  // composerDisabledReason(collection) decides about the composer.
  const privacyHint = privacyHintFor(profile)
  return (
    <section className="chat" aria-label={`Переписка с ${displayName}`}>
      <ChatPaneHeader
        type="direct"
        displayName={displayName}
        avatar={partner?.avatar}
        badges={partner?.badges}
        nameColor={partner?.name_color}
        subtitle={partner?.username ? `@${partner.username}` : undefined}
        profilePath={profilePath(partner)}
        onBack={onBack}
        actions={
          partner && (
            <ChatActions
              username={partner.username}
              isBlocked={profile?.viewer_relationship.is_blocking ?? false}
            />
          )
        }
      />
      <DirectMessageList
        {...conversation}
        currentUser={currentUser}
        displayName={displayName}
        emptyDescription={
          privacyHint ?? `Напишите первое сообщение, чтобы начать переписку с ${displayName}`
        }
      />
      <div>
        {privacyHint && <PrivacyNotice hint={privacyHint} />}
        <MessageComposer
          sending={conversation.sending}
          disabledReason={
            privacyHint
              ? 'Сообщения доступны после одобренной подписки'
              : composerDisabledReason(collection)
          }
        />
      </div>
    </section>
  )
}

/** Why the viewer can't write to a private profile; null when they can. */
function privacyHintFor(profile: PublicProfileResponse | null): string | null {
  // A missing profile counts as no restriction, as does a public one. For a private profile whose
  // content the viewer can't see, the result is always a text: follow_status 'pending' says that
  // the request has been sent, any other value asks the viewer to subscribe first.
  if (!profile?.is_private || profile.viewer_relationship.can_view_profile_content) return null
  return profile.viewer_relationship.follow_status === 'pending'
    ? 'Заявка на подписку уже отправлена. Сообщения станут доступны, когда пользователь одобрит её.'
    : 'Подпишитесь на пользователя и дождитесь одобрения заявки.'
}

/**
 * Sits directly above the composer, whose own disabled reason is a shorter text; the hint here
 * tells the viewer the next step.
 */
function PrivacyNotice({ hint }: { hint: string }) {
  return (
    <div className="chat-foot pb-0">
      <div className="section-item">
        <Lock className="icon" />
        <b>Приватный профиль</b>
        <p className="type-meta">{hint}</p>
      </div>
    </div>
  )
}
