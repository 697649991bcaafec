import type { AuthorResponse } from '@/shared/contracts/posts.contract'
import { ApiError } from '../api'
import type { World } from '../state-and-clock'
import { accounts } from './accounts'

/** The user as the author of a post, comment or activity. */
export function authorOf(world: World, userId: string): AuthorResponse {
  const account = accounts(world).all.get(userId)
  if (!account) throw new ApiError(404, 'NOT_FOUND')
  const { username, name, avatar, badges } = account.profile
  return { username, name, avatar, badges }
}
