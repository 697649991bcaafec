/*
 * Wraps the HTTP endpoints and the socket of watch rooms. Request bodies are checked against the
 * contract before they are sent, and responses before they are returned, so callers work with
 * typed data. Commands are sent without the automatic toast, which leaves reporting a failure to
 * the caller; reads bypass the cache. The caller passes an abort signal to each request and
 * thereby decides how long it may run.
 */
import { useQuery } from '@tanstack/react-query'
import { apiClient } from '@/shared/api/http/api-client'
import { requireCommandAck } from '@/shared/api/http/command-ack'
import { encodePathSegment } from '@/shared/api/http/path-segment'
import { withoutCache, withoutToast } from '@/shared/api/http/request-options'
import { watchRoomKeys } from '@/shared/api/queries/query-keys'
import { openTicketedSocket } from '@/shared/api/realtime/ticketed-socket'
import { requireValid } from '@/shared/contracts/require-valid'
import {
  isWatchChatHistory,
  isWatchRoom,
  isWatchRoomCreateRequest,
  isWatchRoomJoinRequest,
  isWatchRoomList,
  type WatchChatMessagePayload,
  type WatchRoomCreateRequest,
  type WatchRoomPayload,
} from '@/shared/contracts/watch-rooms.contract'

/**
 * The id is encoded, so that one with a slash, such as `a/b`, stays a single part of the path.
 */
const roomPath = (roomId: string) => `/watch/rooms/${encodePathSegment(roomId)}`

/**
 * Shared by creating and joining, which both answer with the whole room.
 */
function requireWatchRoom(response: unknown): WatchRoomPayload {
  return requireValid(response, isWatchRoom, 'Некорректный ответ сервера о комнате просмотра')
}

export async function createWatchRoom(
  request: WatchRoomCreateRequest,
  signal: AbortSignal,
): Promise<WatchRoomPayload> {
  const problem = 'Некорректные параметры комнаты просмотра'
  // Comes before the request, so invalid parameters are never posted.
  const body = requireValid(request, isWatchRoomCreateRequest, problem)
  return requireWatchRoom(await apiClient.post('/watch/rooms', body, withoutToast({ signal })))
}

export async function fetchPublicWatchRooms(signal: AbortSignal): Promise<WatchRoomPayload[]> {
  const response = await apiClient.get('/watch/rooms/public', withoutCache({ signal }))
  // The list arrives wrapped in an object; callers get only the array.
  return requireValid(response, isWatchRoomList, 'Некорректный список комнат просмотра').items
}

/**
 * The user is part of the query key, so accounts don't share a cached list. Each mount fetches
 * again even if the cached list is still fresh, since rooms come and go.
 */
export function usePublicWatchRooms(userId: string) {
  return useQuery({
    queryKey: watchRoomKeys.publicRooms(userId),
    queryFn: ({ signal }) => fetchPublicWatchRooms(signal),
    refetchOnMount: 'always',
  })
}

/** Public rooms need no token, and neither do returning participants. */
export async function joinWatchRoom(
  roomId: string,
  inviteToken: string | null,
  signal: AbortSignal,
): Promise<WatchRoomPayload> {
  // Without an invitation the field is still sent, as an explicit null.
  const request = { invite_token: inviteToken }
  const body = requireValid(request, isWatchRoomJoinRequest, 'Некорректное приглашение в комнату')
  const path = `${roomPath(roomId)}/join`
  return requireWatchRoom(await apiClient.post(path, body, withoutToast({ signal })))
}

/** Closes the room for everyone. Only the host may. */
export async function finishWatchRoom(roomId: string, signal: AbortSignal): Promise<void> {
  const path = `${roomPath(roomId)}/finish`
  requireCommandAck(await apiClient.post(path, undefined, withoutToast({ signal })))
}

/**
 * Has no result: resolving means that the server's acknowledgement was accepted.
 */
export async function leaveWatchRoom(roomId: string, signal: AbortSignal): Promise<void> {
  const path = `${roomPath(roomId)}/leave`
  requireCommandAck(await apiClient.post(path, undefined, withoutToast({ signal })))
}

export async function fetchWatchRoomChat(
  roomId: string,
  signal: AbortSignal,
): Promise<WatchChatMessagePayload[]> {
  const response = await apiClient.get(`${roomPath(roomId)}/chat`, withoutCache({ signal }))
  return requireValid(response, isWatchChatHistory, 'Некорректная история чата комнаты').messages
}

/**
 * The ticket problem is the message for an invalid ticket, not for a connection that fails later.
 */
export function openWatchRoomSocket(roomId: string, signal: AbortSignal): Promise<WebSocket> {
  const ticketProblem = 'Некорректный билет подключения к комнате'
  return openTicketedSocket({ path: roomPath(roomId), ticketProblem }, signal)
}
