/*
 * Holds the requests of the social graph: commands that follow, block or answer a request, and the
 * lists of users and follow requests. A list has a fetch function, which validates the paging and
 * the shape of the answer, and a query that wraps it in socialListQuery. That wrapper checks a
 * page against its total, finds the next offset and lets the first page grow on a refetch. The
 * commands don't touch the cached lists, so refreshing those is up to the caller.
 */
import { type InfiniteData, infiniteQueryOptions } from '@tanstack/react-query'
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { encodePathSegment } from '@/shared/api/http/path-segment'
import { withoutCache } from '@/shared/api/http/request-options'
import {
  encodeSocialPagination,
  requireSocialResponse,
  userPath,
} from '@/shared/api/http/social-paths'
import { socialKeys } from '@/shared/api/queries/query-keys'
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
import { socialPaging } from '@/shared/contracts/tables/profiles'
import { type AuthSessionState, sessionScopeKey } from '@/shared/session/session-scope'
import { checkSocialPage, nextSocialOffset, type OffsetPage } from './offset-pagination'

type UserCommand = (username: string, options?: ApiRequestOptions) => Promise<void>

/**
 * Binds a method and a path, which leaves a function of the username. The path is built at the
 * call, when the name is known.
 */
const command =
  (method: 'POST' | 'DELETE', pathOf: (username: string) => string): UserCommand =>
  (username, options) =>
    apiClient.empty(method, pathOf(username), undefined, options)

const followPath = (username: string) => `${userPath(username)}/follow`
const blockPath = (username: string) => `${userPath(username)}/block`
/**
 * Names the follower who asked; the account that was asked is the viewer, implied by /me. Encoding
 * keeps a special character in the name from changing the path.
 */
const requestPath = (follower: string) => `/me/followers/${encodePathSegment(follower)}`

export const followUser = command('POST', followPath)
/** Also withdraws a follow request. */
export const unfollowUser = command('DELETE', followPath)
export const blockUser = command('POST', blockPath)
export const unblockUser = command('DELETE', blockPath)
export const acceptFollowRequest = command('POST', (name) => `${requestPath(name)}/accept`)
export const rejectFollowRequest = command('DELETE', (name) => `${requestPath(name)}/reject`)

const { defaultPageSize, maxPageSize } = socialPaging

type FetchPage<Item> = (
  page: SocialPaginationRequest,
  options: ApiRequestOptions,
) => Promise<OffsetPage<Item>>

/**
 * The key must identify one list exactly, since the cached first page is read back under it and
 * compared with the new one.
 */
export function socialListQuery<Item>(queryKey: readonly unknown[], fetchPage: FetchPage<Item>) {
  return infiniteQueryOptions({
    queryKey,
    initialPageParam: 0,
    queryFn: async ({ client, pageParam, signal }) => {
      // An answer is checked against the offset it was requested with, and that goes for the
      // additional request below too.
      const fetchAt = async (offset: number, limit: number = defaultPageSize) =>
        checkSocialPage(await fetchPage({ offset, limit }, withoutCache({ signal })), offset)
      const page = await fetchAt(pageParam)
      // During a refetch the cache still holds the previous pages, which tell how many users the
      // viewer had.
      const list = client.getQueryData<InfiniteData<OffsetPage<Item>>>(queryKey)
      // Only the first page grows; later ones start where the page before them ends and so shift
      // along. On the first load nothing is cached, and the page is returned as read.
      const cached = pageParam === 0 && list?.pages[0]
      if (!cached) return page
      // New users are first in the list. The first page grows by their number, so that nobody whom the viewer sees
      // disappears at its end.
      const missing = cached.items.length + page.total - cached.total - page.items.length
      // With 20 users cached of 90 and 20 now read of 93, 20 + 93 - 90 - 20 = 3 are missing. When
      // users have left the list, the number can be negative and the page stays as read.
      if (missing <= 0) return page
      // Goes on right after the users just read. The cap means that after a larger influx the
      // first page grows by maxPageSize at most. The total is taken from this later answer.
      const { items, total } = await fetchAt(page.items.length, Math.min(missing, maxPageSize))
      return { items: [...page.items, ...items], total }
    },
    // Here offset is the one the last page was read at. Its real length is added because pages
    // differ in size: after a first page of 23 the next starts at 23, not 20.
    getNextPageParam: (last, _pages, offset) => nextSocialOffset(last, offset),
  })
}

/**
 * The guard covers the shape of the answer only. Whether a page fits its total is checked in
 * socialListQuery, so a direct call goes without that check.
 */
async function fetchUsers(
  path: string,
  page?: SocialPaginationRequest,
  options?: ApiRequestOptions,
): Promise<OffsetPage<SocialUserResponse>> {
  const query = encodeSocialPagination(page, validateSocialPaginationRequest)
  return requireSocialResponse(await apiClient.get(`${path}${query}`, options), isSocialUserList)
}

export const fetchFollowers = (
  username: string,
  page?: SocialPaginationRequest,
  options?: ApiRequestOptions,
) => fetchUsers(`${userPath(username)}/followers`, page, options)

/**
 * The session scope is part of the key, so lists loaded under different scopes are cached apart.
 */
export const followersQuery = (session: AuthSessionState, username: string) =>
  socialListQuery(socialKeys.followers(username, sessionScopeKey(session)), (page, options) =>
    fetchFollowers(username, page, options),
  )

export const fetchFollowing = (
  username: string,
  page?: SocialPaginationRequest,
  options?: ApiRequestOptions,
) => fetchUsers(`${userPath(username)}/following`, page, options)

export const followingQuery = (session: AuthSessionState, username: string) =>
  socialListQuery(socialKeys.following(username, sessionScopeKey(session)), (page, options) =>
    fetchFollowing(username, page, options),
  )

export const fetchBlockedUsers = (page?: SocialPaginationRequest, options?: ApiRequestOptions) =>
  fetchUsers('/me/blocked', page, options)

/**
 * There is no username to bind, so the fetch function fits FetchPage as it is.
 */
export const blockedUsersQuery = (session: AuthSessionState) =>
  socialListQuery(socialKeys.blocked(sessionScopeKey(session)), fetchBlockedUsers)

/**
 * Doesn't go through fetchUsers, because its items are follow requests and need their own guard.
 */
export async function fetchPendingFollowRequests(
  page?: SocialPaginationRequest,
  options?: ApiRequestOptions,
): Promise<OffsetPage<FollowRequestResponse>> {
  const query = encodeSocialPagination(page, validateSocialPaginationRequest)
  const response = await apiClient.get(`/me/followers/pending${query}`, options)
  return requireSocialResponse(response, isFollowRequestList)
}

export const pendingRequestsQuery = (session: AuthSessionState) =>
  socialListQuery(socialKeys.pending(sessionScopeKey(session)), fetchPendingFollowRequests)
