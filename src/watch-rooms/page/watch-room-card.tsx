/*
 * Draws a public room as a card: poster, title, playback state, number of participants, creator
 * and a way in. Everything is derived from the room's record, and the viewer's id only decides
 * whether the card offers to return, to join, or says the room is full.
 */
import { clsx } from 'clsx'
import { Link } from 'react-router'
import type { WatchRoomPayload } from '@/shared/contracts/watch-rooms.contract'
import { UserAvatar } from '@/shared/identity/user-avatar'
import { UserName } from '@/shared/identity/user-name'
import { AnimeImage } from '@/shared/ui/anime/anime-image'
import { Button } from '@/shared/ui/controls/button'
import { buildWatchInvitePath } from '../watch-invitation'
import { watchParticipantDisplay } from '../watch-participant'

interface WatchRoomCardProps {
  room: WatchRoomPayload
  currentUserId: string
}

/** A public room, with a button to join it unless it is full. */
export function WatchRoomCard({ room, currentUserId }: WatchRoomCardProps) {
  const { anime_image: image, participants, max_participants: capacity } = room
  // A room without a stored title is named by its anime's id, such as "Аниме #42".
  const title = room.anime_title ?? `Аниме #${room.anime_id}`
  // Members can return even to a full room. With 5 of 5 places taken, someone among the five gets
  // the link, anyone else the disabled button.
  const isMember = participants.some(({ id }) => id === currentUserId)
  const { label, dot } = playbackOf(room)
  return (
    <li className="room-item">
      <div className="poster">
        <AnimeImage src={image} alt={title} loading="lazy" sizes="5.5rem" />
      </div>
      <div>
        <h3 className="type-card clamp-2">{title}</h3>
        <p className="status-line">
          <i className={clsx('dot', dot)} />
          <span className="num">
            {participants.length}/{capacity}
          </span>
          {label}
        </p>
        <div className="room-foot">
          <RoomCreator room={room} />
          {isMember || participants.length < capacity ? (
            <Button asChild variant="secondary" size="sm">
              <Link to={buildWatchInvitePath(room)}>{isMember ? 'Вернуться' : 'Войти'}</Link>
            </Button>
          ) : (
            <Button variant="secondary" size="sm" disabled>
              Заполнена
            </Button>
          )}
        </div>
      </div>
    </li>
  )
}

function playbackOf({ state }: WatchRoomPayload) {
  // Checked before `is_playing`, which says nothing useful as long as no source is selected. The
  // empty class adds nothing to the dot.
  if (state.selection === null) return { label: 'Источник не выбран', dot: '' }
  return state.is_playing
    ? { label: 'Воспроизведение', dot: 'bg-success' }
    : { label: 'Пауза', dot: 'bg-warning' }
}

/**
 * Has the fields `watchParticipantDisplay` needs, with no name or avatar, so the card goes through
 * the same display code for a creator who isn't there.
 */
const unknownCreator = { id: '', username: null, name: null, avatar: null }

/** The room's record has no name for a host who has left. */
function RoomCreator({ room: { creator_id, participants } }: { room: WatchRoomPayload }) {
  // The record holds just the creator's id; the name and avatar come from the list of
  // participants.
  const creator = participants.find(({ id }) => id === creator_id) ?? unknownCreator
  const { avatar, name, profilePath } = watchParticipantDisplay(creator)
  const content = (
    <>
      <UserAvatar avatar={avatar} name={name} className="w-6" sizes="1.5rem" />
      <UserName className="clamp-1">{name}</UserName>
    </>
  )
  // Without a profile path there is nothing to link to, so the same content stays plain.
  return profilePath ? <Link to={profilePath}>{content}</Link> : <span>{content}</span>
}
