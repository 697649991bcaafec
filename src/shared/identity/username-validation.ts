/*
 * Checks the name and username of a profile form and gives the messages for their fields.
 * Normalizing comes first, so the name is judged as it looks after trimming.
 */
import { errorCodeMessage } from '@/shared/api/errors/error-messages'
import { isDisplayName, isUsername } from '@/shared/contracts/profiles.contract'
import { trimText } from '@/shared/contracts/tables/text'

export interface IdentityFields {
  name: string
  username: string
}

export function normalizeIdentityFields({ name, username }: IdentityFields): IdentityFields {
  // The username isn't trimmed: a space around it reaches the check as typed.
  return { name: trimText(name), username }
}

/** The error texts by field. An empty object means that both are valid. */
export function validateIdentityFields(fields: IdentityFields): Partial<IdentityFields> {
  const { name, username } = normalizeIdentityFields(fields)
  const errors: Partial<IdentityFields> = {}
  if (!isDisplayName(name)) errors.name = 'Имя не может быть пустым'
  // Comes before the format check, which would otherwise answer an empty field with the format
  // message.
  if (username === '') errors.username = 'Имя пользователя не может быть пустым'
  else if (!isUsername(username)) errors.username = errorCodeMessage('USERNAME_INVALID')
  return errors
}
