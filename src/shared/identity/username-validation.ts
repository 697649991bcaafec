import { errorCodeMessage } from '@/shared/api/errors/error-messages'
import { isDisplayName, isUsername } from '@/shared/contracts/profiles.contract'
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
