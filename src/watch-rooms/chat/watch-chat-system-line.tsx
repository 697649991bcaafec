/*
 * Draws one line for a participant's arrival or departure, with avatar, name and the text of the
 * action. The same content is wrapped in a link when the person has a profile path, and in a plain
 * span otherwise.
 */
import { Link } from 'react-router'
import { UserAvatar } from '@/shared/identity/user-avatar'
import { UserName } from '@/shared/identity/user-name'
import { watchParticipantDisplay } from '../watch-participant'
import type { WatchChatSystemEntry } from './watch-chat-entries'

/**
 * Keyed by the entry's `action`, so a new action needs its text here.
 */
const actionTexts = { joined: 'вошёл в комнату', left: 'вышел из комнаты' }

/** A participant has joined or left. */
export function WatchChatSystemLine({ message }: { message: WatchChatSystemEntry }) {
  const { avatar, name, profilePath } = watchParticipantDisplay(message.user)
  const content = (
    <>
      <UserAvatar avatar={avatar} name={name} className="w-6" sizes="1.5rem" />
      <span>
        <UserName>{name}</UserName> {actionTexts[message.action]}
      </span>
    </>
  )
  return (
    <div className="came">
      {profilePath ? <Link to={profilePath}>{content}</Link> : <span>{content}</span>}
    </div>
  )
}
