/*
 * Describes one ranking page as a cached query that waits until knowsViewer accepts the session.
 */
import { queryOptions } from '@tanstack/react-query'
import { gameKeys } from '@/shared/api/query-keys'
import { type AuthSessionState, knowsViewer } from '@/shared/session/session-scope'
import { fetchGameLeaderboard } from '../games-api'

export interface LeaderboardSelection {
  scope: 'global' | 'following'
  /** Part of a username; empty for all players. */
  query: string
  offset: number
}

export function leaderboardQuery(session: AuthSessionState, selection: LeaderboardSelection) {
  const { scope, query, offset } = selection
  // Part of the key, since the response includes the viewer's own place; without an id, the
  // status, such as 'guest', stands in.
  const viewer = session.user?.id ?? session.status
  return queryOptions({
    queryKey: gameKeys.leaderboard(viewer, scope, query, offset),
    queryFn: ({ signal }) =>
      fetchGameLeaderboard({ scope, query: query || null, offset }, { signal }),
    enabled: knowsViewer(session),
  })
}
