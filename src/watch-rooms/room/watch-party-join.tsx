/*
 * Joins the viewer to a room and shows how far the attempt has come. The hook owns the attempt,
 * and its state picks one of three outcomes: the room, a notice or, for any other status, the
 * placeholder. The room it returns becomes the starting state of the live session.
 */
import { AppError } from '@/shared/api/errors/api-errors'
import { describeError } from '@/shared/api/errors/error-messages'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { Button } from '@/shared/ui/controls/button'
import { useWatchRoomJoin } from './use-watch-room-join'
import { WatchPartyNotice } from './watch-party-notice'
import { WatchPartyRoom } from './watch-party-room'
import type { WatchPartyProps } from './watch-party-section'
import { WatchRoomPlaceholder } from './watch-room-placeholder'

interface WatchPartyJoinProps extends WatchPartyProps {
  currentUser: AccountProfileResponse
}

export function WatchPartyJoin(props: WatchPartyJoinProps) {
  const { anime, roomId, inviteToken, currentUser, onClose } = props
  const { state, retry } = useWatchRoomJoin({
    animeId: anime.id,
    roomId,
    inviteToken,
    currentUserId: currentUser.id,
  })
  if (state.status === 'ready') {
    return (
      <WatchPartyRoom
        anime={anime}
        currentUser={currentUser}
        onClose={onClose}
        initialRoom={state.room}
      />
    )
  }
  if (state.status === 'error') {
    const title = 'Совместный просмотр недоступен'
    const description = describeError(state.error)
    // With a 403 or 404 the one action is to go back to normal playback. Other failures, such as a
    // 500, make the retry the main action and keep the way back as a second button.
    if (isUnavailable(state.error)) {
      return (
        <WatchPartyNotice
          title={title}
          description={description}
          actionLabel="Обычный просмотр"
          onAction={onClose}
        />
      )
    }
    return (
      <WatchPartyNotice
        title={title}
        description={description}
        actionLabel="Повторить"
        onAction={retry}
      >
        <Button variant="outline" onClick={onClose}>
          Обычный просмотр
        </Button>
      </WatchPartyNotice>
    )
  }
  return <WatchRoomPlaceholder label="Подключаемся к комнате" />
}

/** The room is closed, or the viewer may not join it: a retry can't help. */
function isUnavailable(error: unknown): boolean {
  // An error that isn't an AppError has no status to judge by, so it counts as worth retrying.
  return error instanceof AppError && (error.status === 403 || error.status === 404)
}
