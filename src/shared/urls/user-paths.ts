import { isUsername } from '@/shared/contracts/profiles.contract'

/** Null for a missing or invalid username. */
export function profilePath(person: { username: string | null } | null | undefined): string | null {
  const username = person?.username
  return isUsername(username) ? `/user/${username}` : null
}

/** Null for a missing or invalid username. */
export function conversationRouteOf(username: string | null): string | null {
  return isUsername(username) ? `/messages/${username}` : null
}
