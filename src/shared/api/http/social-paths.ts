/*
 * Builds the paths and query strings of the social API, and checks its responses. Input is checked
 * or encoded before it becomes part of a URL, so an id can't add path segments: 'a/b' turns into
 * 'a%2Fb'.
 */
import type { Check } from '@/shared/contracts/check'
import { requireValid } from '@/shared/contracts/require-valid'
import { encodePathSegment } from './path-segment'

export function requireSocialResponse<Data>(value: unknown, validate: Check<Data>): Data {
  return requireValid(value, validate, 'Некорректный ответ социального API')
}

interface Pagination {
  offset?: number
  limit?: number
}

/** The query string with its question mark, or an empty text for the first page of the default size. */
export function encodeSocialPagination<Page extends Pagination>(
  page: Page | null | undefined,
  validate: Check<Page>,
): string {
  const request: unknown = page ?? {}
  const { offset, limit } = requireValid(request, validate, 'Invalid social pagination request')
  const query = new URLSearchParams()
  // Compared with undefined because 0 is a valid offset: `{ limit: 20, offset: 0 }` gives
  // '?offset=0&limit=20'.
  if (offset !== undefined) query.set('offset', String(offset))
  if (limit !== undefined) query.set('limit', String(limit))
  const text = query.toString()
  // An empty query is falsy and is returned as it is, without a question mark.
  return text && `?${text}`
}

export const userPath = (username: string) => `/users/${encodePathSegment(username)}`

export const postPath = (postId: string) => `/posts/${encodePathSegment(postId)}`

export const commentPath = (postId: string, commentId: string) =>
  `${postPath(postId)}/comments/${encodePathSegment(commentId)}`
