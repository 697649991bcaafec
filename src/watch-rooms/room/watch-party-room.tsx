/*
 * Shows a joined room: the player, the chat and the header with the invite link and the close
 * button. The session hook holds the live state and this component passes it on: playback settings
 * to the player, messages to both chat views, the connection state to the header. When the session
 * stops being active, a notice takes the place of it all, unless the viewer is already closing the
 * room.
 */
import { X } from 'lucide-react'
import { KodikPlayer } from '@/player/episode-player/episode-player'
import { describeError } from '@/shared/api/errors/error-messages'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import type { WatchRoomPayload } from '@/shared/contracts/watch-rooms.contract'
import { siteOrigin } from '@/shared/env'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-labels'
import { Button } from '@/shared/ui/controls/button'
import { focusWithoutScroll } from '@/shared/ui/focus/focus-without-scroll'
import { WatchChatOverlay } from '../chat/watch-chat-overlay'
import { WatchChatPanel } from '../chat/watch-chat-panel'
import { useWatchRoomSession } from '../session/use-watch-room-session'
import { buildWatchInvitePath } from '../watch-invitation'
import { useWatchRoomClose } from './use-watch-room-close'
import { WatchInviteLinkButton } from './watch-invite-link-button'
import { WatchPartyNotice } from './watch-party-notice'
import type { WatchPartyProps } from './watch-party-section'
import { WatchRoomPresence } from './watch-room-viewer-count'

interface WatchPartyRoomProps extends Pick<WatchPartyProps, 'anime' | 'onClose'> {
  /** The room's state when the viewer joined. */
  initialRoom: WatchRoomPayload
  currentUser: AccountProfileResponse
}

/**
 * Covers the ended statuses that carry no error. A failed session is described from its own error,
 * so a further status without an error needs an entry here.
 */
const endedNotices = {
  finished: {
    title: 'Комната закрыта',
    description: 'Организатор завершил совместный просмотр.',
  },
  left: {
    title: 'Вы больше не в комнате',
    description: 'Возможно, вы вышли из неё в другой вкладке или на другом устройстве.',
  },
}

/** The button that created the room has unmounted with its player and lost focus. */
function restoreFocus(heading: HTMLElement | null): void {
  // React calls a ref callback with null on unmount, hence the first check. Focus moves only when
  // it has fallen back to the body, so a viewer who is typing elsewhere isn't interrupted. As the
  // function is defined outside the component, it stays the same between renders and React doesn't
  // call it again on updates.
  if (heading && document.activeElement === document.body) focusWithoutScroll(heading)
}

/** The synchronised player and the room's chat. */
export function WatchPartyRoom(props: WatchPartyRoomProps) {
  const { anime, initialRoom, currentUser, onClose } = props
  // The initial room only seeds the session. Everything below reads the session's room, which
  // follows the server.
  const session = useWatchRoomSession(initialRoom, currentUser)
  const { room, lifecycle, isConnected, connectionError } = session
  // Whether the viewer is the creator is worked out from the live room on each render, not from
  // the room as it was on joining.
  const { close, isPending: isClosing } = useWatchRoomClose({
    roomId: room.id,
    userId: currentUser.id,
    onClose,
    isCreator: room.creator_id === currentUser.id,
  })

  // A viewer who is leaving needn't be told that the room has ended.
  if (lifecycle.status !== 'active' && !isClosing) {
    // Checking for 'failed' first narrows the type: that branch has an error to describe, and the
    // remaining statuses are keys of the table.
    return (
      <WatchPartyNotice
        {...(lifecycle.status === 'failed'
          ? { title: 'Подключение закрыто', description: describeError(lifecycle.error) }
          : endedNotices[lifecycle.status])}
        actionLabel="Обычный просмотр"
        onAction={onClose}
      />
    )
  }

  // Shared by the fullscreen overlay and the side panel, so both show the same messages,
  // participants and connection state.
  const chat = {
    chat: session.chat,
    isConnected,
    participants: room.participants,
    currentUsername: currentUser.username,
  }
  return (
    <div className="watch-room">
      <KodikPlayer
        animeId={anime.id}
        malId={anime.mal_id}
        format={anime.format}
        title={animeDisplayTitle(anime)}
        watchPartyConfig={session.watchPartyConfig}
        fullscreenSlot={(controlsVisible) => (
          <WatchChatOverlay {...chat} controlsVisible={controlsVisible} />
        )}
      />
      <section className="chat room-chat" aria-label="Чат комнаты">
        <header>
          <div className="chat-head">
            <div className="min-w-0 flex-1">
              <h3 ref={restoreFocus} className="type-card truncate">
                Совместный просмотр
              </h3>
              <WatchRoomPresence
                isConnected={isConnected}
                connectedCount={session.connectedCount}
              />
            </div>
            <WatchInviteLinkButton inviteUrl={siteOrigin() + buildWatchInvitePath(room)} />
            <Button
              variant="ghost"
              size="icon"
              className="size-9 min-h-9"
              aria-label="Закрыть совместный просмотр"
              aria-disabled={isClosing}
              onClick={close}
            >
              <X className="icon" />
            </Button>
          </div>
          {connectionError && (
            <p role="alert" className="error mt-2">
              Не удалось подключиться: {describeError(connectionError)}{' '}
              <button type="button" className="link" onClick={session.retryConnection}>
                Повторить подключение
              </button>
            </p>
          )}
        </header>
        <WatchChatPanel {...chat} />
      </section>
    </div>
  )
}
