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

const line = vi.hoisted(() => ({ socket: {} as Socket, isOpen: false, sent: [] as object[] }))
vi.mock('@/shared/api/realtime/use-reconnecting-web-socket', () => ({
  useReconnectingWebSocket(socket: Socket) {
    line.socket = socket
    const send = (command: object) => line.isOpen && line.sent.push(command) > 0
    return { send, isConnected: line.isOpen, reconnect() {} }
  },
}))
const toasts = vi.hoisted(() => ({ error: vi.fn() }))
vi.mock('@/shared/ui/toasts/toast', () => ({ toast: toasts }))

const viewer = sampleAccount()
vi.mock('@/shared/session/use-auth-session', () => ({ useAuthSession: () => ({ user: viewer }) }))
const { id, username, name, avatar, is_admin } = viewer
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
const versionOf = (version: number): WatchRoomPayload => ({
  ...room,
  state: { ...room.state, version },
})
const said = (message_id: string, sender = rin): WatchServerEvent => ({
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
  Object.assign(line, { isOpen: false, sent: [] })
  toasts.error.mockClear()
})

async function enter() {
  const { result, rerender } = await renderHook(() => useWatchRoomSession(room, viewer), undefined)
  const connect = async (isOpen = true) => {
    line.isOpen = isOpen
    await act(async () => {
      if (isOpen) line.socket.onOpen?.()
      else line.socket.onConnectionError(new RealtimeConnectionError(true, new Event('close')))
    })
    await rerender(undefined)
  }
  await connect()
  const hear = (...events: WatchServerEvent[]) =>
    act(async () => {
      for (const event of events) line.socket.onMessage(event)
    })
  return { result, connect, hear }
}

test('the player follows every state that is no older than the last, until the line breaks', async () => {
  const { result, connect, hear } = await enter()
  const followed = () => result().watchPartyConfig.pendingRemoteState?.version
  await hear({ type: 'room_state', room: versionOf(4) }, { type: 'room_state', room: versionOf(3) })
  expect(followed()).toBe(4)
  expect(result().room.state.version).toBe(4)
  const { watched } = result().watchPartyConfig
  await connect()
  expect(followed()).toBeUndefined()
  expect(result().connectedCount).toBeNull()
  await hear({ type: 'room_state', room: versionOf(1) })
  expect(followed()).toBe(1)
  expect(result().watchPartyConfig.watched, 'what plays isn’t loaded again').toBe(watched)
})

test.each<[string, Partial<WatchRoomPayload>]>([
  ['another room', { id: 'other' }],
  ['another title', { anime_id: 6 }],
  ['a room without the viewer', { participants: [rin] }],
])('%s ends the connection', async (_name, difference) => {
  const { result } = await enter()
  const event: WatchServerEvent = { type: 'room_state', room: { ...room, ...difference } }
  expect(() => line.socket.onMessage(event)).toThrow('Watch room does not match')
  expect(result().watchPartyConfig.pendingRemoteState).toBeNull()
})

test('a room that has ended stays so, whatever becomes of its line', async () => {
  const { result, hear } = await enter()
  await hear({ type: 'room_finished' })
  expect(line.socket.enabled).toBe(false)
  const refusal = new RealtimeConnectionError(false, new Event('close'))
  await act(async () => line.socket.onConnectionError(refusal))
  expect(result().lifecycle.status).toBe('finished')
})

test('an own message says how far it has come', async () => {
  const { result, connect, hear } = await enter()
  const delivery = () =>
    result().chat.messages.flatMap((entry) => (entry.type === 'message' ? [entry.delivery] : []))
  await act(async () => expect(result().chat.sendMessage(' Я тут ')).toBe(true))
  const [command] = line.sent as { message_id: string }[]
  const own = command?.message_id ?? ''
  expect(line.sent).toEqual([{ type: 'chat_message', message_id: own, body: 'Я тут' }])
  expect(delivery()).toEqual([{ status: 'pending' }])

  await connect(false)
  expect(delivery()).toEqual([{ status: 'uncertain' }])
  expect(result().chat.retryMessage(own)).toBe(false)
  expect(result().chat.sendMessage('И ещё')).toBe(false)

  await connect()
  await act(async () => expect(result().chat.retryMessage(own)).toBe(true))
  expect(line.sent).toHaveLength(2)
  expect(line.sent[1]).toEqual(line.sent[0])
  const refusal = { message: '', message_id: own, retry_after_seconds: null, command_id: null }
  await hear({ type: 'error', code: 'RATE_LIMITED_FLOOD', ...refusal })
  const reason = 'Слишком быстро, подождите несколько секунд'
  expect(delivery()).toEqual([{ status: 'rejected', reason }])
  expect(toasts.error).toHaveBeenCalledWith(reason)
  await hear(said(own, mika))
  expect(delivery()).toEqual([{ status: 'confirmed' }])
})

test('others are told of as they come and go, and what was said meanwhile is read with the history', async () => {
  const { result, connect, hear } = await enter()
  const entries = () => result().chat.messages.map((entry) => entry.type)
  const joined = (user: typeof mika): WatchServerEvent => ({
    type: 'user_joined',
    user,
    connected_count: 2,
  })
  await hear(joined(mika), joined(rin), said('hello'))
  expect(entries()).toEqual(['message', 'system'])
  expect(result().connectedCount).toBe(2)

  api.answer({ messages: [said('hello'), said('later')] })
  await connect()
  expect(entries()).toEqual(['message', 'message', 'system'])
  api.answer({ messages: [{ ...said('hello'), body: '' }] })
  await connect()
  expect(entries()).toEqual([])
  expect(result().chat.historyState).toMatchObject({ status: 'error' })
})
