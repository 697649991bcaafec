/*
 * Talks to the server for one game: a run ticket is exchanged for a run, the run's checkpoints are
 * posted under its id, and the leaderboard is read page by page. Request bodies and parameters are
 * validated before anything is sent, and each response is validated before it is returned, so
 * callers get data that matches the contract or a rejected promise. The posts go through
 * `withoutToast`, the leaderboard read through `withoutCache`.
 */
import { queryOptions } from '@tanstack/react-query'
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { encodePathSegment } from '@/shared/api/http/path-segment'
import { withoutCache, withoutToast } from '@/shared/api/http/request-options'
import { gameKeys } from '@/shared/api/queries/query-keys'
import {
  type GameCheckpointRequest,
  type GameCheckpointResult,
  type GameLeaderboardPage,
  type GameLeaderboardRequest,
  type GameRun,
  type GameRunRequest,
  type GameRunTicket,
  type GameRunTicketRequest,
  validateGameCheckpointRequest,
  validateGameCheckpointResult,
  validateGameLeaderboardPage,
  validateGameLeaderboardRequest,
  validateGameRun,
  validateGameRunRequest,
  validateGameRunTicket,
  validateGameRunTicketRequest,
} from '@/shared/contracts/games.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { type AuthSessionState, isSessionKnown } from '@/shared/session/session-scope'

const base = '/games/hollow-reaver'

export async function requestRunTicket(
  body: GameRunTicketRequest,
  options?: ApiRequestOptions,
): Promise<GameRunTicket> {
  requireValid(body, validateGameRunTicketRequest, 'Некорректные параметры разрешения на забег')
  return requireValid(
    await apiClient.post(`${base}/run-tickets`, body, withoutToast(options)),
    validateGameRunTicket,
    'Некорректное разрешение на забег',
  )
}

/** Exchanges a ticket for a run. The same ticket returns the same run again. */
export async function startGameRun(
  body: GameRunRequest,
  options?: ApiRequestOptions,
): Promise<GameRun> {
  requireValid(body, validateGameRunRequest, 'Некорректные параметры нового забега')
  return requireValid(
    await apiClient.post(`${base}/runs`, body, withoutToast(options)),
    validateGameRun,
    'Некорректные данные забега',
  )
}

export async function submitCheckpoint(
  runId: string,
  body: GameCheckpointRequest,
  options?: ApiRequestOptions,
): Promise<GameCheckpointResult> {
  requireValid(body, validateGameCheckpointRequest, 'Некорректные данные результата забега')
  // The id is encoded so that it stays a single segment of the path whatever characters it
  // contains.
  const path = `${base}/runs/${encodePathSegment(runId)}/checkpoint`
  return requireValid(
    await apiClient.post(path, body, withoutToast(options)),
    validateGameCheckpointResult,
    'Некорректное подтверждение забега',
  )
}

export async function fetchGameLeaderboard(
  params: GameLeaderboardRequest,
  options?: ApiRequestOptions,
): Promise<GameLeaderboardPage> {
  requireValid(params, validateGameLeaderboardRequest, 'Некорректные параметры рейтинга')
  // Compares with null and undefined instead of testing for truthiness, because an offset of 0
  // must stay. For example, { scope: 'global', query: null, offset: 0 } becomes
  // scope=global&offset=0.
  const given = Object.entries(params).filter(([, value]) => value !== null && value !== undefined)
  const search = new URLSearchParams(given.map(([name, value]) => [name, String(value)]))
  return requireValid(
    await apiClient.get(`${base}/leaderboard?${search}`, withoutCache(options)),
    validateGameLeaderboardPage,
    'Некорректные данные рейтинга',
  )
}

export interface LeaderboardSelection {
  scope: 'global' | 'following'
  /** A part of a username; empty for all players. */
  query: string
  offset: number
}

/**
 * Builds the query options for one leaderboard page. The query stays disabled until the session is
 * known, so nothing is requested for a viewer who may still change.
 */
export function leaderboardQuery(session: AuthSessionState, selection: LeaderboardSelection) {
  const { scope, query, offset } = selection
  // The viewer is part of the cache key, so pages loaded for one account aren't shown to another.
  // Without a user, the session status takes the place of the id.
  const viewer = session.user?.id ?? session.status
  return queryOptions({
    queryKey: gameKeys.leaderboard(viewer, scope, query, offset),
    // An empty search text is turned into null here, because request validation rejects an empty
    // query while null simply leaves the filter out.
    queryFn: ({ signal }) =>
      fetchGameLeaderboard({ scope, query: query || null, offset }, { signal }),
    enabled: isSessionKnown(session),
  })
}
