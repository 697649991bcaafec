import { errorCodeMessage } from '@/shared/api/error-texts'
import {
  type AccountProfileResponse,
  isDisplayName,
  isUsername,
} from '@/shared/contracts/profiles.contract'
import { trimText } from '@/shared/contracts/tables/text'

export interface IdentityFields {
  name: string
  username: string
}

export function normalizeIdentityFields({ name, username }: IdentityFields): IdentityFields {
  return { name: trimText(name), username }
}

/** What is wrong with a name and a username, in words for their fields. An empty record means nothing is. */
export function validateIdentityFields(fields: IdentityFields): Partial<IdentityFields> {
  const { name, username } = normalizeIdentityFields(fields)
  const problems: Partial<IdentityFields> = {}
  if (!isDisplayName(name)) problems.name = 'Имя не может быть пустым'
  if (username === '') problems.username = 'Имя пользователя не может быть пустым'
  else if (!isUsername(username)) problems.username = errorCodeMessage('USERNAME_INVALID')
  return problems
}

/** Whether a person has chosen both names, without which nobody can find or address them. */
export function isProfileComplete(
  profile: Pick<AccountProfileResponse, 'name' | 'username'> | null | undefined,
): boolean {
  if (!profile) return false
  const { name, username } = profile
  const problems = validateIdentityFields({ name: name ?? '', username: username ?? '' })
  return Object.keys(problems).length === 0
}

/** A username holds letters, digits and "_" only, and so needs no escaping. */
export function profilePath({ username }: { username: string | null }): string {
  return username ? `/user/${username}` : '/'
}
