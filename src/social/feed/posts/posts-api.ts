/*
 * Sends the requests about posts and wraps the reads in queries. Reads go through `withoutCache`,
 * and a response with data passes its contract's validator before the caller gets it. The query
 * hooks build their keys from the session and wait with `skipToken` until it allows the request.
 * The functions that change a post leave cached queries alone, so updating those is up to their
 * callers.
 */
import { skipToken, useQuery } from '@tanstack/react-query'
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { withoutCache } from '@/shared/api/http/request-options'
import { postPath, requireSocialResponse, userPath } from '@/shared/api/http/social-paths'
import { customListKeys, socialKeys } from '@/shared/api/queries/query-keys'
import {
  type AnyPostResponse,
  type AttachmentCollectionsResponse,
  type PostCreateRequest,
  type PostLikeResponse,
  type PostPageResponse,
  type PostVisibility,
  validateAttachmentCollections,
  validatePost,
  validatePostCreateRequest,
  validatePostLike,
  validatePostPage,
  validatePostVisibilityRequest,
} from '@/shared/contracts/posts.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import {
  type AuthSessionState,
  isSessionKnown,
  sessionScopeKey,
} from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { cursorPagesQuery, feedPageQuery, useCursorPages } from '../cursor-pagination'

export async function fetchPostFeed(
  cursor: string | null,
  options?: ApiRequestOptions,
): Promise<PostPageResponse> {
  // A null cursor stands for the first page; later ones come from the previous page's
  // `next_cursor`.
  const path = `/me/posts/feed${feedPageQuery(cursor)}`
  return requireSocialResponse(await apiClient.get(path, withoutCache(options)), validatePostPage)
}

/** The posts of the users whom the viewer follows. */
export const postFeed = {
  keyFor: socialKeys.postFeed,
  isPersonal: true,
  // Hands the query's signal to the request, so that a cancelled load can abort it.
  loadPage: (cursor: string | null, signal: AbortSignal) => fetchPostFeed(cursor, { signal }),
}

/**
 * Takes the viewer as an argument and calls no hook, so it also works outside components.
 */
export const postFeedQuery = (viewer: AuthSessionState) => cursorPagesQuery(viewer, postFeed)

export async function fetchUserPosts(
  username: string,
  cursor: string | null,
  options?: ApiRequestOptions,
): Promise<PostPageResponse> {
  const path = `${userPath(username)}/posts${feedPageQuery(cursor)}`
  return requireSocialResponse(await apiClient.get(path, withoutCache(options)), validatePostPage)
}

export function useUserPosts(username: string) {
  // The key gets both the username and the viewer: each profile has its own list, and viewers
  // don't share one.
  return useCursorPages({
    keyFor: (viewer) => socialKeys.userPosts(username, viewer),
    loadPage: (cursor, signal) => fetchUserPosts(username, cursor, { signal }),
  })
}

export async function fetchPost(
  postId: string,
  options?: ApiRequestOptions,
): Promise<AnyPostResponse> {
  // This `postPath` builds the API's path. The function of the same name in `post-navigation`
  // builds the page's address.
  const response = await apiClient.get(postPath(postId), withoutCache(options))
  return requireSocialResponse(response, validatePost)
}

export function usePostQuery(postId: string, enabled = true) {
  const session = useAuthSession()
  // A post can be locked for one viewer and open for another, so the session's scope is part of
  // the key. Until the session is known the query stays pending without a request, even if
  // `enabled` is true.
  return useQuery({
    queryKey: socialKeys.post(postId, sessionScopeKey(session)),
    enabled,
    queryFn: isSessionKnown(session) ? ({ signal }) => fetchPost(postId, { signal }) : skipToken,
  })
}

/** The viewer's own lists that can be attached to a post. */
export async function fetchAttachableCollections(
  options?: ApiRequestOptions,
): Promise<AttachmentCollectionsResponse> {
  const response = await apiClient.get('/me/posts/attachment-collections', withoutCache(options))
  return requireSocialResponse(response, validateAttachmentCollections)
}

export function useAttachableCollections() {
  const session = useAuthSession()
  // Needs a signed-in user, as the lists are the viewer's own. For a guest the query stays
  // pending, so its pending state doesn't mean that a request is running.
  return useQuery({
    queryKey: customListKeys.postAttachments(sessionScopeKey(session)),
    queryFn: session.user ? ({ signal }) => fetchAttachableCollections({ signal }) : skipToken,
  })
}

export async function createPost(
  request: PostCreateRequest,
  options?: ApiRequestOptions,
): Promise<AnyPostResponse> {
  // Checked before the request, so that an invalid post is stopped here and not by the server.
  requireValid(request, validatePostCreateRequest, 'Некорректный пост')
  return requireSocialResponse(await apiClient.post('/me/posts', request, options), validatePost)
}

export async function removePost(postId: string, options?: ApiRequestOptions): Promise<void> {
  // There is no data to validate: success is just a resolved promise.
  await apiClient.empty('DELETE', postPath(postId), undefined, options)
}

export async function updatePostVisibility(
  postId: string,
  visibility: PostVisibility,
  options?: ApiRequestOptions,
): Promise<AnyPostResponse> {
  const body = { visibility }
  requireValid(body, validatePostVisibilityRequest, 'Некорректная видимость поста')
  // Resolves to the whole post with its new visibility, so a caller can use it without another
  // fetch.
  const response = await apiClient.patch(`${postPath(postId)}/visibility`, body, options)
  return requireSocialResponse(response, validatePost)
}

export async function likePost(
  postId: string,
  options?: ApiRequestOptions,
): Promise<PostLikeResponse> {
  // Liking and unliking share one path and differ in the method: POST here, DELETE in
  // `unlikePost`. Both resolve to a validated like response.
  const response = await apiClient.post(`${postPath(postId)}/like`, undefined, options)
  return requireSocialResponse(response, validatePostLike)
}

export async function unlikePost(
  postId: string,
  options?: ApiRequestOptions,
): Promise<PostLikeResponse> {
  const response = await apiClient.del(`${postPath(postId)}/like`, options)
  return requireSocialResponse(response, validatePostLike)
}
