/*
 * Drives a watch room directly, without sockets, under a fake clock that the tests advance by
 * hand. `openRoom` builds a new world with a private room and two connected users. `sendCommand`
 * passes one command to the room and hands back its status and the state reported with it. The
 * tests then compare these, or the room's own state, with positions worked out from the elapsed
 * time.
 */
import { randomUUID } from 'node:crypto'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { WatchServerEvent } from '@/shared/contracts/watch-rooms.contract'
import { catalog } from '../catalog/catalog'
import { personId } from '../seed/people'
import { World } from '../state-and-clock'
import { playerCatalog } from '../video/player-catalog'
import type { PlaybackCommand } from './room-playback'
import type { RoomConnection, WatchRoom } from './watch-room'
import { watchRooms } from './watch-rooms'

// The fake clock has to be in place before a room is built, since the expected positions count
// from that moment. Vitest treats a function returned by `beforeEach` as a teardown, so `void`
// makes the hooks return nothing.
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const [mika, nika] = ['mika', 'nika'].map(personId) as [string, string]
type Result = Extract<WatchServerEvent, { type: 'command_result' }>

/** A room with two users, playing from second 10. */
function openRoom() {
  const world = new World()
  const title = catalog(world).require(101)
  const [first, second] =
    playerCatalog(world, title, 'kodik').translations[0]?.seasons[0]?.episodes ?? []
  // A default argument also replaces undefined, so the title needs two episodes: with one,
  // `nextToken` would equal the first token and the source change would change nothing.
  const token = (episode = first) => episode?.source_token ?? ''
  const room = watchRooms(world).create(mika, {
    anime_id: 101,
    visibility: 'private',
    playback_state: {
      provider: 'kodik',
      source_token: token(),
      current_time_seconds: 10,
      is_playing: true,
      playback_rate: 1,
    },
  })
  // The room is private, so joining takes its invite token. Nika has to be a participant before
  // connecting below.
  room.join(nika, room.payload.invite_token)
  const eventsByUser = new Map<string, WatchServerEvent[]>()
  const createConnection = (userId: string): RoomConnection => {
    const events: WatchServerEvent[] = []
    eventsByUser.set(userId, events)
    return { userId, receive: (event) => events.push(event) }
  }
  const connections = { mika: createConnection(mika), nika: createConnection(nika) }
  for (const connection of Object.values(connections)) room.connect(connection)
  return { room, connections, eventsByUser, nextToken: token(second) }
}

/** Sends a command and returns its result. */
function sendCommand(
  room: WatchRoom,
  connection: RoomConnection,
  command: object,
  seen = room.playback.state.version,
) {
  const { selection } = room.playback.state
  let result: Result | undefined
  // A copy of the connection with the same user but its own `receive`, so the answer lands in
  // `result` and not in the user's event list.
  const sender = {
    ...connection,
    receive(event: WatchServerEvent) {
      if (event.type === 'command_result') result = event
    },
  }
  const named = { command_id: randomUUID(), expected_version: seen }
  const playback = { type: 'playback', selection, is_playing: true, playback_rate: 1 }
  // The command is spread last, so a test names just the fields it cares about and can even
  // replace the type. Without an explicit `seen`, the version is read at the call and is therefore
  // current.
  room.handleCommand(sender, { ...playback, ...named, ...command } as PlaybackCommand)
  // Read right after the call, so the room must answer synchronously. Otherwise both values are
  // undefined.
  return [result?.status, result?.room.state] as const
}

test('playback follows the clock and its speed, and seeks only on command', () => {
  const { room, connections } = openRoom()
  vi.advanceTimersByTime(4000)
  expect(room.playback.state).toMatchObject({ current_time_seconds: 14, timeline_revision: 0 })
  // The room is at 14, and 13.8 is close enough to count as drift: the speed changes but the
  // position does not. Three seconds at double speed then give 14 + 6 = 20, where a seek would
  // have given 19.8.
  sendCommand(room, connections.nika, { current_time_seconds: 13.8, playback_rate: 2 })
  vi.advanceTimersByTime(3000)
  expect(room.playback.state).toMatchObject({ current_time_seconds: 20, timeline_revision: 0 })
  // Half a second off is treated as a seek, so the position is taken over and the timeline
  // revision grows.
  sendCommand(room, connections.nika, { current_time_seconds: 20.5, playback_rate: 2 })
  expect(room.playback.state).toMatchObject({ current_time_seconds: 20.5, timeline_revision: 1 })
})

test('of two conflicting commands the first wins, unless both want the same', () => {
  const { room, connections, nextToken } = openRoom()
  // Kept so that the next three commands claim to have seen the same state, though the first of
  // them changes it.
  const { version } = room.playback.state
  const pause = { is_playing: false, current_time_seconds: 10 }
  expect(sendCommand(room, connections.mika, pause, version)[0]).toBe('applied')
  expect(sendCommand(room, connections.nika, pause, version)[0]).toBe('applied')
  // The defaults ask for playback, which contradicts the pause already applied.
  expect(sendCommand(room, connections.nika, { current_time_seconds: 60 }, version)[0]).toBe(
    'conflict',
  )
  const next = { type: 'select_source', provider: 'kodik', source_token: nextToken }
  const begin = { ...next, current_time_seconds: 0 }
  // The pause has moved the version on, so the second pair of commands starts from a newly read
  // one.
  const now = room.playback.state.version
  expect(sendCommand(room, connections.mika, begin, now)[0]).toBe('applied')
  const [status, state] = sendCommand(room, connections.nika, begin, now)
  expect(status).toBe('applied')
  // Both users asked for the same episode, yet the timeline restarted once. A second restart would
  // make this 2.
  expect(state?.timeline_revision).toBe(1)
})

test('a room waits for a buffering viewer only while they are connected', () => {
  const { room, connections } = openRoom()
  const { version } = room.playback.state
  const wait = { type: 'buffering', is_buffering: true }
  for (const connection of [connections.mika, connections.nika]) {
    expect(
      sendCommand(room, connection, wait, version)[0],
      'buffering reports never conflict',
    ).toBe('applied')
  }
  vi.advanceTimersByTime(5000)
  // The intent to play is kept apart from actual playback, so the room knows to resume. The
  // position stays at 10 although five seconds have passed.
  const waiting = { is_playing: false, playback_intent_playing: true, current_time_seconds: 10 }
  expect(room.playback.state).toMatchObject(waiting)
  sendCommand(room, connections.mika, { ...wait, is_buffering: false })
  // Nika is still buffering, so one viewer being ready is not enough.
  expect(room.playback.state).toMatchObject(waiting)
  room.disconnect(connections.nika)
  expect(room.playback.state).toMatchObject({ is_playing: true, buffering_user_ids: [] })
})

test('a room reserves a viewer’s place for a minute, lets them rejoin, and closes after the last one leaves', () => {
  const { room, connections } = openRoom()
  const oleg = personId('oleg_kometa')
  expect(() => room.join(oleg, null)).toThrow('FORBIDDEN')
  room.disconnect(connections.nika)
  // 59 seconds, then 61 in total: the checks lie on either side of the minute and do not depend on
  // what happens exactly at its end.
  vi.advanceTimersByTime(59_000)
  expect(room.payload.participants).toHaveLength(2)
  vi.advanceTimersByTime(2000)
  expect(room.payload.participants).toHaveLength(1)
  // Nika's place has expired by now, but someone who was in the room before needs no invite token
  // to return.
  room.rejoin(nika)
  const dismiss = vi.fn()
  // A second connection of the same user, with a spy in place of `close`.
  room.connect({ ...connections.mika, close: dismiss })
  room.leave(mika)
  expect(dismiss, 'other tabs are closed too').toHaveBeenCalled()
  expect(room.isFinished).toBe(false)
  room.leave(nika)
  expect(room.isFinished).toBe(true)
  // The same token let Nika in earlier, but a finished room admits nobody.
  expect(() => room.join(oleg, room.payload.invite_token)).toThrow('NOT_FOUND')
})
