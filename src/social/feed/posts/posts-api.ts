import { freshCall } from '@/shared/api/call-options'
import { type ApiRequestOptions, apiClient } from '@/shared/api/client'
import { postPath, requireSocialResponse, userPath } from '@/shared/api/social-api'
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
import { feedPageQuery } from '../cursor-pages'

/** The posts of the people whom the viewer follows. */
export async function fetchPostFeed(
  cursor: string | null,
  options?: ApiRequestOptions,
): Promise<PostPageResponse> {
  const path = `/me/posts/feed${feedPageQuery(cursor)}`
  return requireSocialResponse(await apiClient.get(path, freshCall(options)), validatePostPage)
}

export async function fetchUserPosts(
  username: string,
  cursor: string | null,
  options?: ApiRequestOptions,
): Promise<PostPageResponse> {
  const path = `${userPath(username)}/posts${feedPageQuery(cursor)}`
  return requireSocialResponse(await apiClient.get(path, freshCall(options)), validatePostPage)
}

export async function fetchPost(
  postId: string,
  options?: ApiRequestOptions,
): Promise<AnyPostResponse> {
  const reply = await apiClient.get(postPath(postId), freshCall(options))
  return requireSocialResponse(reply, validatePost)
}

/** The viewer's own lists that a post may carry. */
export async function fetchAttachableCollections(
  options?: ApiRequestOptions,
): Promise<AttachmentCollectionsResponse> {
  const reply = await apiClient.get('/me/posts/attachment-collections', freshCall(options))
  return requireSocialResponse(reply, validateAttachmentCollections)
}

export async function createPost(
  request: PostCreateRequest,
  options?: ApiRequestOptions,
): Promise<AnyPostResponse> {
  requireValid(request, validatePostCreateRequest, 'Некорректный пост')
  return requireSocialResponse(await apiClient.post('/me/posts', request, options), validatePost)
}

export async function removePost(postId: string, options?: ApiRequestOptions): Promise<void> {
  await apiClient.empty('DELETE', postPath(postId), undefined, options)
}

export async function updatePostVisibility(
  postId: string,
  visibility: PostVisibility,
  options?: ApiRequestOptions,
): Promise<AnyPostResponse> {
  const body = { visibility }
  requireValid(body, validatePostVisibilityRequest, 'Некорректная видимость поста')
  const reply = await apiClient.patch(`${postPath(postId)}/visibility`, body, options)
  return requireSocialResponse(reply, validatePost)
}

export async function likePost(
  postId: string,
  options?: ApiRequestOptions,
): Promise<PostLikeResponse> {
  const reply = await apiClient.post(`${postPath(postId)}/like`, undefined, options)
  return requireSocialResponse(reply, validatePostLike)
}

export async function unlikePost(
  postId: string,
  options?: ApiRequestOptions,
): Promise<PostLikeResponse> {
  const reply = await apiClient.del(`${postPath(postId)}/like`, options)
  return requireSocialResponse(reply, validatePostLike)
}
