/*
 * Turns a person into the avatar, name and link to show.
 */
import type { WatchParticipantPayload } from '@/shared/contracts/watch-rooms.contract'
import { profilePath } from '@/shared/urls/user-paths'

/** A participant, or the viewer's own profile. */
export type WatchPerson = Pick<WatchParticipantPayload, 'id' | 'username' | 'name' | 'avatar'>

export function watchParticipantDisplay({ username, name, avatar }: WatchPerson) {
  // `||` also skips empty strings: with an empty name, the username is shown.
  return {
    avatar,
    name: name || username || 'Участник',
    profilePath: profilePath({ username }),
  }
}
