import { isUsername } from '@/shared/contracts/profiles.contract'

interface Named {
  name: string | null
  username: string | null
}

/** Takes out of a name what could write the site's own words beside it backwards. */
export function withoutDirectionMarks(name: string): string {
  return name.replace(/[\u061c\u200e\u200f\u202a-\u202e\u2066-\u2069]/g, '')
}

/** What a person is called where there is room for one name. */
export function displayNameOf({ name, username }: Named, fallback = 'Пользователь'): string {
  return withoutDirectionMarks(name || username || fallback)
}

/** Where a person's profile is. Somebody without a username, or with one that can't be, has none. */
export function profilePath(person: Pick<Named, 'username'> | null | undefined): string | null {
  const username = person?.username
  return isUsername(username) ? `/user/${username}` : null
}

/** Where the viewer writes to a person; see `profilePath`. */
export function conversationRouteOf(username: string | null): string | null {
  return isUsername(username) ? `/messages/${username}` : null
}
