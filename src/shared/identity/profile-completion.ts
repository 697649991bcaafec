import {
  type AccountProfileResponse,
  isDisplayName,
  isUsername,
} from '@/shared/contracts/profiles.contract'
import { trimText } from '@/shared/contracts/tables/text'

/** Whether the user has both a valid name and a valid username, as the profile setup requires. */
export function isProfileComplete(
  profile: Pick<AccountProfileResponse, 'name' | 'username'> | null | undefined,
): boolean {
  return isDisplayName(trimText(profile?.name ?? '')) && isUsername(profile?.username ?? '')
}
