import { expect, test } from 'vitest'
import { sampleParticipant, sampleRoom, sampleRoomState } from './watch-room-sample'
import { isWatchRoom, validateWatchCommand, validateWatchServerEvent } from './watch-rooms.contract'

const selection = {
  source_id: `kodik:${'0a'.repeat(32)}`,
  season_number: '1',
  episode_number: '1a',
}
const state = sampleRoomState({
  playback_intent_playing: true,
  selection,
  timeline_revision: 2 ** 40,
  buffering_user_ids: ['somebody else'],
  playback_rate: 0.75,
})
const mika = sampleParticipant
const room = sampleRoom({ creator_id: 'gone', participants: [mika, mika], state })

test.each<[string, object, true?]>([
  ['whose creator has left', {}, true],
  ['for five', { max_participants: 5 }],
  ['with a shorter memory', { chat_history_limit: 499 }],
  ['without anybody', { participants: [] }],
  ['with seven people', { participants: Array(7).fill(mika) }],
  ['with a person’s frame', { participants: [{ ...mika, avatar_frame: null }] }],
  ['without the field of its title', { anime_title: undefined }],
  ['with an empty invitation', { invite_token: '' }],
  ['without an episode', { state: { ...state, selection: null } }, true],
  ['before its beginning', { state: { ...state, current_time_seconds: -0.001 } }],
  ['at a speed that players haven’t', { state: { ...state, playback_rate: 1.75 } }],
  [
    'whose source ends in a line break',
    { state: { ...state, selection: { ...selection, source_id: `${selection.source_id}\n` } } },
  ],
])('a room %s', (_name, change, passes = undefined) =>
  expect(isWatchRoom({ ...room, ...change })).toBe(passes === true),
)

const order = { command_id: 'F47AC10B-58CC-4372-A567-0E02B2C3D479', expected_version: 0 }
const playback = {
  type: 'playback',
  ...order,
  selection,
  current_time_seconds: 0,
  is_playing: true,
  playback_rate: 2,
}
const source = {
  type: 'select_source',
  ...order,
  provider: 'kodik',
  source_token: null,
  current_time_seconds: 0,
  is_playing: false,
  playback_rate: 1,
}
const message = { type: 'chat_message', message_id: order.command_id }

test.each<[string, object, true?]>([
  ['a new position', playback, true],
  ['a position in no episode', { ...playback, selection: null }],
  ['a name that is no uuid', { ...playback, command_id: 'a' }],
  ['a change of the provider alone', source, true],
  ['a source and a selection', { ...source, selection }],
  ['an empty token', { ...source, source_token: '' }],
  ['2000 emoji', { ...message, body: '🦊'.repeat(2000) }, true],
  ['2001 letters', { ...message, body: 'я'.repeat(2001) }],
  ['nothing', { ...message, body: '' }],
])('the client sends %s', (_name, command, passes = undefined) =>
  expect(validateWatchCommand(command)).toBe(passes === true),
)

const error = {
  type: 'error',
  code: 'WATCH_ROOM_FULL',
  message: '',
  message_id: null,
  retry_after_seconds: null,
  command_id: 'any name',
}

test.each<[string, object, true?]>([
  [
    'what became of a command',
    { type: 'command_result', command_id: 'a', status: 'applied', room },
    true,
  ],
  ['a status of its own', { type: 'command_result', command_id: 'a', status: 'late', room }],
  ['seven people', { type: 'connected_count', connected_count: 7 }],
  ['who came', { type: 'user_joined', user: mika, connected_count: 6 }, true],
  ['who came, twice', { type: 'user_joined', user_id: 'mika', user: mika, connected_count: 6 }],
  ['who left, without the id', { type: 'user_left', user: mika, connected_count: 0 }],
  ['an error', error, true],
  ['an error without a field that nobody reads', { ...error, retry_after_seconds: undefined }],
  ['an error that we have no words for', { ...error, code: 'TEAPOT' }],
  [
    'a message without its time zone',
    {
      type: 'chat_message',
      message_id: 'a',
      sender_id: 'mika',
      sender: mika,
      body: 'а',
      timestamp: '2026-03-01T20:30:00',
    },
  ],
])('the channel tells %s', (_name, event, passes = undefined) =>
  expect(validateWatchServerEvent(event)).toBe(passes === true),
)
