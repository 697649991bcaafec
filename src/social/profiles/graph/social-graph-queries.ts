/*
 * Builds the infinite-query definitions for the four social lists, paged by offset. A shared
 * builder fetches and checks pages, and on a refetch of the first page it tops that page up so
 * that newcomers do not push known people out. The exported builders add a cache key, which
 * includes the session scope, and the matching fetch function.
 */
import { type InfiniteData, infiniteQueryOptions } from '@tanstack/react-query'
import { freshCall } from '@/shared/api/call-options'
import type { ApiRequestOptions } from '@/shared/api/client'
import { socialKeys } from '@/shared/api/query-keys'
import type { SocialPaginationRequest } from '@/shared/contracts/notifications.contract'
import { socialPaging } from '@/shared/contracts/tables/profiles'
import { type AuthSessionState, sessionScopeKey } from '@/shared/session/session-scope'
import {
  fetchBlockedUsers,
  fetchFollowers,
  fetchFollowing,
  fetchPendingFollowRequests,
} from './social-graph-api'
import { checkSocialPage, nextSocialOffset, type SocialPage } from './social-pages'

const { defaultPageSize, maxPageSize } = socialPaging

type FetchPage<Item> = (
  page: SocialPaginationRequest,
  options: ApiRequestOptions,
) => Promise<SocialPage<Item>>

/**
 * Returns options rather than running a hook, so the same object gives a component both the query
 * and the key needed to reset it.
 */
export function socialListQuery<Item>(queryKey: readonly unknown[], fetchPage: FetchPage<Item>) {
  return infiniteQueryOptions({
    queryKey,
    initialPageParam: 0,
    queryFn: async ({ client, pageParam, signal }) => {
      // Used for the normal page and for the top-up. Both pass on the abort signal, and each reply
      // is checked against the offset it was requested from.
      const read = async (offset: number, limit: number = defaultPageSize) =>
        checkSocialPage(await fetchPage({ offset, limit }, freshCall({ signal })), offset)
      const page = await read(pageParam)
      // During a refetch the cache still holds the old pages, which makes the comparison possible.
      // On a first load, or after a reset, there is nothing here and the fetched page is returned
      // as it is.
      const list = client.getQueryData<InfiniteData<SocialPage<Item>>>(queryKey)
      const known = pageParam === 0 && list?.pages[0]
      if (!known) return page
      // Who has come since then stands first. Nobody whom the viewer sees may fall off the end of the list for them.
      const missing = known.items.length + page.total - known.total - page.items.length
      // Suppose 20 of 50 people were known and the total is now 53, with 20 in the fresh page: 20
      // + 53 - 50 - 20 = 3 are missing. With an unchanged total and equally long pages the result
      // is 0, and no second request is made.
      if (missing <= 0) return page
      // Continues right behind the fresh page, at offset 20 for 3 people in that example, giving a
      // first page of 23. The limit is capped at maxPageSize, and the total is taken from this
      // later reply.
      const { items, total } = await read(page.items.length, Math.min(missing, maxPageSize))
      return { items: [...page.items, ...items], total }
    },
    // The page parameter is the offset itself. The length of a page may vary because of the
    // top-up, so the next offset is worked out from the last page and where it began.
    getNextPageParam: (last, _pages, offset) => nextSocialOffset(last, offset),
  })
}

/**
 * The session scope is part of the key, so the same profile seen from two different scopes
 * occupies two cache entries.
 */
export const followersQuery = (session: AuthSessionState, username: string) =>
  socialListQuery(socialKeys.followers(username, sessionScopeKey(session)), (page, options) =>
    fetchFollowers(username, page, options),
  )

export const followingQuery = (session: AuthSessionState, username: string) =>
  socialListQuery(socialKeys.following(username, sessionScopeKey(session)), (page, options) =>
    fetchFollowing(username, page, options),
  )

/**
 * The fetch function already takes page and options in the expected order, so no wrapper is needed
 * to bind a username.
 */
export const pendingRequestsQuery = (session: AuthSessionState) =>
  socialListQuery(socialKeys.pending(sessionScopeKey(session)), fetchPendingFollowRequests)

export const blockedUsersQuery = (session: AuthSessionState) =>
  socialListQuery(socialKeys.blocked(sessionScopeKey(session)), fetchBlockedUsers)
