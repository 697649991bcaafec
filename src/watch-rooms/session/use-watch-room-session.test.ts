/*
 * Tests the session hook with its real chat, queue and message handling, while the reconnecting
 * socket, the toasts, the account session and the API are replaced. The fake socket stores the
 * options it was given, so a test plays the server by calling their callbacks, and it records what
 * the hook sends. Tests start from joinRoom, which renders the hook and opens the connection.
 */
import { act } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { RealtimeConnectionError } from '@/shared/api/errors/api-errors'
import type { useReconnectingWebSocket } from '@/shared/api/realtime/use-reconnecting-web-socket'
import { sampleAccount } from '@/shared/contracts/profile-sample'
import { sampleRoom, sampleRoomState } from '@/shared/contracts/watch-room-sample'
import type {
  WatchParticipantPayload,
  WatchRoomPayload,
  WatchServerEvent,
} from '@/shared/contracts/watch-rooms.contract'
import { fakeApi } from '../../../tests/support/unit/fake-api'
import { renderHook } from '../../../tests/support/unit/render-hook'
import { useWatchRoomSession } from './use-watch-room-session'

type Socket = Parameters<typeof useReconnectingWebSocket<WatchServerEvent>>[0]

/**
 * Mock factories are moved above the imports, so what they use must be hoisted as well. The tests
 * change this object's fields and don't replace it, because the fake keeps reading the same one.
 */
const connection = vi.hoisted(() => ({ socket: {} as Socket, isOpen: false, sent: [] as object[] }))
vi.mock('@/shared/api/realtime/use-reconnecting-web-socket', () => ({
  useReconnectingWebSocket(socket: Socket) {
    // Stored again on each render, so the tests call the callbacks of the latest one.
    connection.socket = socket
    // While open, push returns the new length, which is above 0, so the result is true. While
    // closed, nothing is recorded and the result is false.
    const send = (command: object) => connection.isOpen && connection.sent.push(command) > 0
    return { send, isConnected: connection.isOpen, reconnect() {} }
  },
}))
const toasts = vi.hoisted(() => ({ error: vi.fn() }))
vi.mock('@/shared/ui/toasts/toast', () => ({ toast: toasts }))

const viewer = sampleAccount()
// The viewer is read when the hook is called, not when the factory runs, so it needn't be hoisted.
vi.mock('@/shared/session/use-auth-session', () => ({ useAuthSession: () => ({ user: viewer }) }))
const { id, username, name, avatar, is_admin } = viewer
/**
 * The viewer as a participant. The room must list this id, or the identity check refuses it.
 */
const mika: WatchParticipantPayload = { id, username, name, avatar, is_admin }
const rin: WatchParticipantPayload = { ...mika, id: 'rin', username: 'rin', name: null }
const room = sampleRoom({
  creator_id: 'rin',
  participants: [rin, mika],
  state: sampleRoomState({
    is_playing: true,
    playback_intent_playing: true,
    current_time_seconds: 10,
    version: 4,
  }),
})
/**
 * Differs from the room in its version alone, so a test that uses it depends on nothing but the
 * order of versions.
 */
const roomVersion = (version: number): WatchRoomPayload => ({
  ...room,
  state: { ...room.state, version },
})
const chatMessage = (message_id: string, sender = rin): WatchServerEvent => ({
  type: 'chat_message',
  message_id,
  sender_id: sender.id,
  sender,
  body: message_id,
  timestamp: '2026-03-01T20:30:00Z',
})

const api = fakeApi()
beforeEach(() => {
  api.answer({ messages: [] })
  Object.assign(connection, { isOpen: false, sent: [] })
  toasts.error.mockClear()
})

async function joinRoom() {
  const { result, rerender } = await renderHook(() => useWatchRoomSession(room, viewer), undefined)
  // Changing isOpen doesn't render anything by itself. The callback runs first, as the real event
  // would, and the rerender then lets the hook see the new isConnected.
  const connect = async (isOpen = true) => {
    connection.isOpen = isOpen
    await act(async () => {
      if (isOpen) connection.socket.onOpen?.()
      else
        connection.socket.onConnectionError(new RealtimeConnectionError(true, new Event('close')))
    })
    await rerender(undefined)
  }
  await connect()
  const receive = (...events: WatchServerEvent[]) =>
    act(async () => {
      for (const event of events) connection.socket.onMessage(event)
    })
  return { result, connect, receive }
}

test('the player follows every room state that isn’t outdated, until the connection is lost', async () => {
  const { result, connect, receive } = await joinRoom()
  const remoteVersion = () => result().watchPartyConfig.pendingRemoteState?.version
  // Version 4 is accepted although the room already had it on joining; version 3 is then older
  // than what is known and is ignored.
  await receive(
    { type: 'room_state', room: roomVersion(4) },
    { type: 'room_state', room: roomVersion(3) },
  )
  expect(remoteVersion()).toBe(4)
  expect(result().room.state.version).toBe(4)
  // Kept to compare by identity below: an equal copy would not do.
  const { watched } = result().watchPartyConfig
  // Opening the connection again forgets the remote state and the known version. That is why
  // version 1 is accepted next, although 4 came before it.
  await connect()
  expect(remoteVersion()).toBeUndefined()
  expect(result().connectedCount).toBeNull()
  await receive({ type: 'room_state', room: roomVersion(1) })
  expect(remoteVersion()).toBe(1)
  expect(result().watchPartyConfig.watched, 'the video isn’t reloaded').toBe(watched)
})

test.each<[string, Partial<WatchRoomPayload>]>([
  ['another room', { id: 'other' }],
  ['another title', { anime_id: 6 }],
  ['a room without the viewer', { participants: [rin] }],
])('%s ends the connection', async (_name, difference) => {
  const { result } = await joinRoom()
  const event: WatchServerEvent = { type: 'room_state', room: { ...room, ...difference } }
  // Called without act, as the check throws before any state is set. The pending state therefore
  // stays null.
  expect(() => connection.socket.onMessage(event)).toThrow('Watch room does not match')
  expect(result().watchPartyConfig.pendingRemoteState).toBeNull()
})

test('a finished room stays finished when its connection closes', async () => {
  const { result, receive } = await joinRoom()
  await receive({ type: 'room_finished' })
  // The socket is enabled only while the lifecycle is active, so the finished status switches it
  // off.
  expect(connection.socket.enabled).toBe(false)
  const errorEvent = new RealtimeConnectionError(false, new Event('close'))
  await act(async () => connection.socket.onConnectionError(errorEvent))
  expect(result().lifecycle.status).toBe('finished')
})

test('an own message has a delivery status', async () => {
  const { result, connect, receive } = await joinRoom()
  const delivery = () =>
    result().chat.messages.flatMap((entry) => (entry.type === 'message' ? [entry.delivery] : []))
  // The result is true because the socket is open. The body goes out trimmed, as the next
  // assertions show.
  await act(async () => expect(result().chat.sendMessage(' Я тут ')).toBe(true))
  const [command] = connection.sent as { message_id: string }[]
  // The hook makes the id itself, so it is read from the sent command and then used to refer to
  // this message.
  const own = command?.message_id ?? ''
  expect(connection.sent).toEqual([{ type: 'chat_message', message_id: own, body: 'Я тут' }])
  expect(delivery()).toEqual([{ status: 'pending' }])

  // With the connection lost, nothing tells whether the message arrived: pending turns into
  // uncertain. Neither a retry nor a new message is taken until it is open again.
  await connect(false)
  expect(delivery()).toEqual([{ status: 'uncertain' }])
  expect(result().chat.retryMessage(own)).toBe(false)
  expect(result().chat.sendMessage('И ещё')).toBe(false)

  await connect()
  // The retry repeats the command with the same id, so the answers below still find this one
  // message.
  await act(async () => expect(result().chat.retryMessage(own)).toBe(true))
  expect(connection.sent).toHaveLength(2)
  expect(connection.sent[1]).toEqual(connection.sent[0])
  // The error names a message and no playback command, so it rejects the message and leaves the
  // command queue alone.
  const errorEvent = { message: '', message_id: own, retry_after_seconds: null, command_id: null }
  await receive({ type: 'error', code: 'RATE_LIMITED_FLOOD', ...errorEvent })
  const reason = 'Слишком быстро, подождите несколько секунд'
  expect(delivery()).toEqual([{ status: 'rejected', reason }])
  expect(toasts.error).toHaveBeenCalledWith(reason)
  // The server's copy of the message outweighs the earlier rejection: the same id turns it into
  // confirmed.
  await receive(chatMessage(own, mika))
  expect(delivery()).toEqual([{ status: 'confirmed' }])
})

test('joining participants appear in the chat, and a reconnect refetches its history', async () => {
  const { result, connect, receive } = await joinRoom()
  const entries = () => result().chat.messages.map((entry) => entry.type)
  const joined = (user: typeof mika): WatchServerEvent => ({
    type: 'user_joined',
    user,
    connected_count: 2,
  })
  // Three events give two entries, as the viewer's own joining isn't announced. The message comes
  // last but is listed first, so the order isn't that of arrival.
  await receive(joined(mika), joined(rin), chatMessage('hello'))
  expect(entries()).toEqual(['message', 'system'])
  expect(result().connectedCount).toBe(2)

  // The history repeats one known message and adds one. Merged by id, that makes two messages and
  // the system entry, not three messages.
  api.answer({ messages: [chatMessage('hello'), chatMessage('later')] })
  await connect()
  expect(entries()).toEqual(['message', 'message', 'system'])
  // An empty body makes the history invalid. The list is then empty, although messages had been
  // loaded before.
  api.answer({ messages: [{ ...chatMessage('hello'), body: '' }] })
  await connect()
  expect(entries()).toEqual([])
  expect(result().chat.historyState).toMatchObject({ status: 'error' })
})
