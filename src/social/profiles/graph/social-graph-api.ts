/*
 * Holds the HTTP calls of the social graph. Commands that change a relation are built by one
 * factory from a method and a path function, and resolve without a value. Reads append encoded
 * pagination to a path, then pass the reply through a type guard, so callers receive a typed page.
 * Paths under /me carry no username of the viewer, while the others name the user they concern.
 */
import { type ApiRequestOptions, apiClient } from '@/shared/api/client'
import { encodePathSegment } from '@/shared/api/path-segment'
import { encodeSocialPagination, requireSocialResponse, userPath } from '@/shared/api/social-api'
import {
  type SocialPaginationRequest,
  validateSocialPaginationRequest,
} from '@/shared/contracts/notifications.contract'
import {
  type FollowRequestResponse,
  isFollowRequestList,
  isSocialUserList,
  type SocialUserResponse,
} from '@/shared/contracts/social-graph.contract'
import type { SocialPage } from './social-pages'

type UserCommand = (username: string, options?: ApiRequestOptions) => Promise<void>

/**
 * Takes the method and path first and returns the actual command. The path is built at call time
 * from the username, so followUser('anna') sends a POST to the follow path of anna.
 */
const command =
  (method: 'POST' | 'DELETE', pathOf: (username: string) => string): UserCommand =>
  (username, options) =>
    apiClient.empty(method, pathOf(username), undefined, options)

const followPath = (username: string) => `${userPath(username)}/follow`
const blockPath = (username: string) => `${userPath(username)}/block`
/**
 * Here the name is that of the person who asked to follow, not of the viewer. It is encoded as a
 * path segment, so a slash or question mark in it cannot change the route.
 */
const requestPath = (follower: string) => `/me/followers/${encodePathSegment(follower)}`

export const followUser = command('POST', followPath)
/** Also withdraws a request. */
export const unfollowUser = command('DELETE', followPath)
export const blockUser = command('POST', blockPath)
export const unblockUser = command('DELETE', blockPath)
export const acceptFollowRequest = command('POST', (name) => `${requestPath(name)}/accept`)
/**
 * Rejecting uses DELETE on a path of its own, unlike following and unfollowing, which share a path
 * and differ by method.
 */
export const rejectFollowRequest = command('DELETE', (name) => `${requestPath(name)}/reject`)

/**
 * Shared by the lists whose items are plain users. Pending requests have another item shape and
 * guard, so they are fetched separately.
 */
async function fetchUsers(
  path: string,
  page?: SocialPaginationRequest,
  options?: ApiRequestOptions,
): Promise<SocialPage<SocialUserResponse>> {
  // The result is glued straight onto the path, so the encoder has to supply the question mark
  // itself. The validator is passed in to check the page request before anything is sent.
  const query = encodeSocialPagination(page, validateSocialPaginationRequest)
  return requireSocialResponse(await apiClient.get(`${path}${query}`, options), isSocialUserList)
}

export const fetchFollowers = (
  username: string,
  page?: SocialPaginationRequest,
  options?: ApiRequestOptions,
) => fetchUsers(`${userPath(username)}/followers`, page, options)

export const fetchFollowing = (
  username: string,
  page?: SocialPaginationRequest,
  options?: ApiRequestOptions,
) => fetchUsers(`${userPath(username)}/following`, page, options)

export const fetchBlockedUsers = (page?: SocialPaginationRequest, options?: ApiRequestOptions) =>
  fetchUsers('/me/blocked', page, options)

/**
 * Repeats the steps of fetchUsers with the guard for follow requests, whose items wrap the
 * follower instead of being the user.
 */
export async function fetchPendingFollowRequests(
  page?: SocialPaginationRequest,
  options?: ApiRequestOptions,
): Promise<SocialPage<FollowRequestResponse>> {
  const query = encodeSocialPagination(page, validateSocialPaginationRequest)
  const reply = await apiClient.get(`/me/followers/pending${query}`, options)
  return requireSocialResponse(reply, isFollowRequestList)
}
