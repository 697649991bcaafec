import {
  type AccountProfileResponse,
  isDisplayName,
  isUsername,
} from '@/shared/contracts/profiles.contract'
import { trimText } from '@/shared/contracts/tables/text'

/** Whether a person has chosen both a name and a username. Without them others can neither find nor address them. */
export function isProfileComplete(
  profile: Pick<AccountProfileResponse, 'name' | 'username'> | null | undefined,
): boolean {
  return isDisplayName(trimText(profile?.name ?? '')) && isUsername(profile?.username ?? '')
}
