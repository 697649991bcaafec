import { isUsername } from '@/shared/contracts/profiles.contract'

interface Named {
  name: string | null
  username: string | null
}

/** What a person is called where there is room for one name. */
export function displayNameOf({ name, username }: Named, fallback = 'Пользователь'): string {
  return name || username || fallback
}

/** Where a person's profile is; somebody without a username, or with one that can't be, has none. */
export function profileRouteOf(username: string | null): string | null {
  return isUsername(username) ? `/user/${username}` : null
}

/** Where the viewer writes to a person; see `profileRouteOf`. */
export function conversationRouteOf(username: string | null): string | null {
  return isUsername(username) ? `/messages/${username}` : null
}
