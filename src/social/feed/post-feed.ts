/*
 * Describes the feed to the cursor pagination: its cache key, its personal flag and its page
 * loader, which `postFeedQuery` then combines with a viewer.
 */
import { socialKeys } from '@/shared/api/query-keys'
import type { AuthSessionState } from '@/shared/session/session-scope'
import { cursorPagesQuery } from './cursor-pages'
import { fetchPostFeed } from './posts/posts-api'

/** The posts of everybody whom the viewer follows. */
export const postFeed = {
  keyFor: socialKeys.postFeed,
  isPersonal: true,
  loadPage: (cursor: string | null, signal: AbortSignal) => fetchPostFeed(cursor, { signal }),
}

export const postFeedQuery = (viewer: AuthSessionState) => cursorPagesQuery(viewer, postFeed)
