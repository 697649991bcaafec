/*
 * Creates, joins, reads and finishes matching sessions on the server and opens their sockets.
 * Answers that carry a session pass through `requireMatchSession`, so a caller gets either a
 * validated session or an error. Requests take an abort signal, which for the query comes from the
 * query client.
 */
import { queryOptions } from '@tanstack/react-query'
import { apiClient } from '@/shared/api/http/api-client'
import { requireCommandAck } from '@/shared/api/http/command-ack'
import { encodePathSegment } from '@/shared/api/http/path-segment'
import { withoutCache, withoutToast } from '@/shared/api/http/request-options'
import { matchKeys } from '@/shared/api/queries/query-keys'
import { openTicketedSocket } from '@/shared/api/realtime/ticketed-socket'
import {
  type MatchSession,
  validateMatchJoinRequest,
  validateMatchSession,
} from '@/shared/contracts/match.contract'
import { requireValid } from '@/shared/contracts/require-valid'

/**
 * The id has to stay a single path segment: `a/b?c` becomes `/match/sessions/a%2Fb%3Fc`.
 */
const sessionPath = (sessionId: string) => `/match/sessions/${encodePathSegment(sessionId)}`

function requireMatchSession(response: unknown): MatchSession {
  return requireValid(
    response,
    validateMatchSession,
    'Некорректный ответ сервера совместного подбора',
  )
}

export async function createMatchSession(signal: AbortSignal): Promise<MatchSession> {
  return requireMatchSession(
    await apiClient.post('/match/sessions', undefined, withoutToast({ signal })),
  )
}

export async function joinMatchSession(code: string, signal: AbortSignal): Promise<MatchSession> {
  // Capitals come before the validation, so `k7fq2m` is accepted and sent as `K7FQ2M`. An invalid
  // code throws here, before any request.
  const request = { code: code.toUpperCase() }
  const body = requireValid(request, validateMatchJoinRequest, 'Некорректный код сессии')
  return requireMatchSession(
    await apiClient.post('/match/sessions/join', body, withoutToast({ signal })),
  )
}

export async function fetchMatchSession(
  sessionId: string,
  signal: AbortSignal,
): Promise<MatchSession> {
  return requireMatchSession(await apiClient.get(sessionPath(sessionId), withoutCache({ signal })))
}

export function isMatchMember(session: MatchSession, userId: string): boolean {
  return session.creator_id === userId || session.partner_id === userId
}

/** The current state of a session, for one of its two members. */
export function matchSessionQuery(sessionId: string, userId: string) {
  // The key contains the user id, so two accounts don't share a snapshot. With both times at zero,
  // a snapshot is stale at once and leaves the cache when its last user is gone.
  return queryOptions({
    queryKey: matchKeys.session(sessionId, userId),
    queryFn: async ({ signal }) => {
      const session = await fetchMatchSession(sessionId, signal)
      // A well-formed answer may still describe another session or one without this user. Throwing
      // makes the query fail instead of storing it.
      if (session.id === sessionId && isMatchMember(session, userId)) return session
      throw new TypeError('Match snapshot does not belong to its requested session and account')
    },
    gcTime: 0,
    staleTime: 0,
  })
}

export async function finishMatchSession(sessionId: string, signal: AbortSignal): Promise<void> {
  const path = `${sessionPath(sessionId)}/finish`
  // A successful response isn't enough: an answer of `{ ok: false }` rejects as well.
  requireCommandAck(await apiClient.post(path, undefined, withoutToast({ signal })))
}

/**
 * The ticket and the socket share this path: the ticket is requested at `/ws-ticket` below it, and
 * the socket then opens at `/ws` with that ticket in its query.
 */
export function openMatchSocket(sessionId: string, signal: AbortSignal): Promise<WebSocket> {
  const ticketProblem = 'Некорректный билет совместного подбора'
  return openTicketedSocket({ path: sessionPath(sessionId), ticketProblem }, signal)
}
