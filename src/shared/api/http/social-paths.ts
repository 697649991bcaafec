import type { Check } from '@/shared/contracts/check'
import { requireValid } from '@/shared/contracts/require-valid'
import { encodePathSegment } from './path-segment'

export function requireSocialResponse<Reply>(value: unknown, validate: Check<Reply>): Reply {
  return requireValid(value, validate, 'Некорректный ответ социального API')
}

interface Pagination {
  offset?: number
  limit?: number
}

/** The query of a page, with its question mark; empty when the page is the first of the usual size. */
export function encodeSocialPagination<Page extends Pagination>(
  page: Page | null | undefined,
  validate: Check<Page>,
): string {
  const request: unknown = page ?? {}
  const { offset, limit } = requireValid(request, validate, 'Invalid social pagination request')
  const query = new URLSearchParams()
  if (offset !== undefined) query.set('offset', String(offset))
  if (limit !== undefined) query.set('limit', String(limit))
  const text = query.toString()
  return text && `?${text}`
}

export const userPath = (username: string) => `/users/${encodePathSegment(username)}`

export const postPath = (postId: string) => `/posts/${encodePathSegment(postId)}`

export const commentPath = (postId: string, commentId: string) =>
  `${postPath(postId)}/comments/${encodePathSegment(commentId)}`
