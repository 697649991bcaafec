import type { ViewerRelationshipResponse } from '@/shared/contracts/profiles.contract'

/** Whether either user has blocked the other. */
export function isBlockedEitherWay(relationship: ViewerRelationshipResponse): boolean {
  return relationship.is_blocking || relationship.is_blocked_by_user
}
